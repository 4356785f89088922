/*
 * Scales a panel to the room it has, never above full size nor below minScale.
 */
#include "app/fit/UIFitHeight.h"

#include <algorithm>

void UIFitHeight::Fit() {
    Box* box = Get<Box>();
    const Box* parent = box ? box->Parent() : nullptr;
    if (!parent || box->Height() <= 0) return;
    // Pos is 0 or negative for panels hung lower.
    const float room = box->Pos().y + parent->Height() - bottomReserve;
    const float scale = std::clamp(room / box->Height(), minScale, 1.0f);
    if (scale != box->Owner().LocalScale().x) box->SetScale(scale);
}
