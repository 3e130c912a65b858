/** One page of the squadron's wiki. */

export interface WikiArticle {
  id: string;
  readonly title: string;
  /** Its markup, written anew each time it is shown: keys, releases and rounds are those of that moment. */
  body(): string;
}
