/*
 * Moves both side offsets by the missing part, -300 at a fill of 0.25 in a parent 400 wide, so the
 * width stays.
 */
#include "app/motion/UIFillMask.h"

void UIFillMask::OnLate(float) {
    const Image* image = Get<Image>();
    Box* box = Get<Box>();
    const Box* parent = box ? box->Parent() : nullptr;
    if (!image || !parent) return;

    const float hidden = (1 - std::clamp(image->Fill(), 0.0f, 1.0f)) * parent->Width();
    box->SetAnchors({0, 0}, {1, 1});
    box->SetOffsets({-hidden, 0}, {-hidden, 0});
}
