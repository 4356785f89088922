#pragma once

#include "engine/animation/Animator.h"
#include "engine/sound/SoundSource.h"

// Comes from his telephone while he dances, in time with his steps.
class DanceMusic : public Component {
public:
    Ref<Animator> dancer;
    Ref<Sound> tune;

    void OnCreate() override;
    void OnFrame(float dt) override;
    void OnDisable() override { Get<SoundSource>()->Stop(); }

private:
    const Motion* Dance() const;  // none while he does something else
};
