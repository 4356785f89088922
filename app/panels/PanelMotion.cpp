/*
 * Opens and closes a panel with two routines side by side, one for the opacity and one for the
 * size of the content. Open and Close both end in Move, which stops the former pair first, so that
 * a panel closed halfway through its opening turns round smoothly.
 */
#include "app/panels/PanelMotion.h"

#include "app/motion/UIAnimator.h"
#include "engine/base/Clock.h"
#include "engine/canvas/Pointer.h"

void PanelMotion::Open(
    Component& owner, const Ref<Object>& panel, const Ref<Box>& content, float seconds) {
    if (!panel) return;
    Pointer::Opened();
    Move(owner, *panel, content.Get(), true, seconds);
}

void PanelMotion::Close(
    Component& owner, const Ref<Object>& panel, const Ref<Box>& content, float seconds) {
    if (panel && panel->Active()) Move(owner, *panel, content.Get(), false, seconds);
}

void PanelMotion::Move(Component& owner, Object& panel, Box* content, bool open, float seconds) {
    owner.Stop(fade);
    owner.Stop(scale);

    Group* group = panel.Get<Group>();
    // Game time drives the routines and the owner runs them, so without either the end state is
    // set directly.
    if (!group || Clock::Scale() <= 0 || !owner.Owner().ActiveInScene()) {
        panel.SetActive(open);
        if (group) group->opacity = open ? 1 : 0;
        if (content) content->SetScale(1);
        return;
    }

    // Opening begins at nothing, closing at whatever is visible now.
    const float opacity = open ? 0 : float(group->opacity);
    const float2 size = open || !content ? float2(0) : float2(content->Owner().LocalScale());
    panel.SetActive(true);
    // The last argument switches the panel off after closing; an opening ends at 1 and is not
    // affected.
    fade = owner.Start(UIAnimator::FadeCanvas(group, opacity, open ? 1 : 0, seconds, true));
    scale = owner.Start(UIAnimator::RectScale(content, size, float2(open ? 1 : 0), seconds));
}
