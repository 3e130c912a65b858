/** Sets the laptop up, once at boot. */

import { pageElement } from "../../core/screen/page.js";
import { payloadManager } from "../../weapons/index.js";
import { startClock } from "./clock.js";
import { layoutLaptop, loadLaptopCorners } from "./laptop-layout.js";
import { renderPayloadPage } from "./payload/payload-page.js";

function showMissingPicture(): void {
  pageElement("previewWeaponImage").hidden = true;
  pageElement("previewWeaponPlaceholder").hidden = false;
}

export function initLaptop(): void {
  payloadManager.redraw = renderPayloadPage;
  pageElement("previewWeaponImage").addEventListener("error", showMissingPicture);
  addEventListener("resize", layoutLaptop);
  void loadLaptopCorners();
  startClock();
}
