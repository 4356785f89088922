#include "people/Sitter.h"

void Sitter::OnFrame(float dt) {
    auto* animator = Get<Animator>();
    // The object stands where the feet are, and sits where the seat is.
    Owner().SetPosition(Owner().Position() + animator->Carried(dt));
    passed += dt;
    const auto change = [&](std::string_view from, float seconds, std::string_view to) {
        if (animator->State() != from || passed < seconds) return;
        if (animator->CrossFade(to, 0.3f)) passed = 0;
    };
    change("Sit", sitsSeconds, "StandUp");
    change("Idle", 1.5f, "Look");
    change("Look", standsSeconds, "SitDown");
}
