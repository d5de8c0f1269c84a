export const surnames = '王李张刘陈杨黄赵吴周徐孙马朱胡郭何高林罗郑梁谢宋唐许韩冯邓曹彭曾肖田董袁潘于蒋蔡余杜叶程苏魏吕丁任沈'
const men = ['建国', '志强', '海波', '文斌', '永康', '立新', '德明', '浩然', '子轩', '国庆', '俊杰', '晓东', '振华']
const women = ['桂英', '秀兰', '雅婷', '晓梅', '思雨', '玉珍', '丽华', '美玲', '春燕', '佳怡', '慧敏', '静怡', '雪莲']

/** The name of the person with this number; even numbers are men, odd ones women. No two of the first 650 are alike. */
export function nameOf(number: number) {
  const givenNames = number % 2 ? women : men
  return surnames[(number * 7) % surnames.length]! + givenNames[(number >> 1) % givenNames.length]!
}

/** No operator has numbers that begin with 154: nobody real is called. */
export const telOf = (number: number) => `154${String(number * 7919 % 100_000_000).padStart(8, '0')}`
