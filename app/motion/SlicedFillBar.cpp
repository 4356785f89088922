/*
 * Makes the fill the right anchor of the box, a quarter of the parent at 0.25, and does so again
 * when the fill changes.
 */
#include "app/motion/SlicedFillBar.h"

void SlicedFillBar::OnEnable() {
    image = Get<Image>();
    // Differs from any usual fill, so the call below lays out at once.
    lastFill = -1;
    OnLate(0);
}

void SlicedFillBar::OnLate(float) {
    if (!image || image->Fill() == lastFill) return;
    lastFill = image->Fill();
    image->kind = Image::Kind::Sliced;
    image->drawn = lastFill > 0.005f;

    Box& box = *Get<Box>();
    box.SetAnchors({0, 0}, {lastFill, 1});
    box.SetOffsets(float2(padding), float2(-padding));
}
