/*
 * Switches off what other scenes would show or hear beside the given stage, and switches the same
 * components on again later. Hide adds to the hidden list and Restore empties it.
 */
#include "bus_company/test_drive/Backstage.h"

#include "engine/canvas/Canvas.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Light.h"
#include "engine/sound/SoundSource.h"

template <class T, class Which> void Backstage::HideAll(const Scene& stage, Which which) {
    for (T* each : FindAll<T>()) {
        // What was off already is not noted down, so Restore cannot switch it on by mistake.
        if (&each->GetScene() == &stage || !each->Enabled() || !which(*each)) continue;
        each->SetEnabled(false);
        hidden.push_back(each);
    }
}

void Backstage::Hide(const Scene& stage) {
    const auto all = [](auto&) { return true; };
    HideAll<Camera>(stage, all);
    HideAll<SoundListener>(stage, all);
    HideAll<Light>(stage, [](const Light& light) { return light.kind == Light::Kind::Sun; });
    HideAll<Canvas>(stage, [](const Canvas& canvas) {
        return !canvas.Owner().Parent() && canvas.Owner().tag != Curtain;
    });
}

void Backstage::Restore() {
    for (const Ref<Component>& each : hidden) {
        // A component may have been destroyed in the meantime.
        if (each) each->SetEnabled(true);
    }
    hidden.clear();
}
