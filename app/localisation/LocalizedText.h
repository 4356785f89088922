#pragma once

#include "engine/canvas/Text.h"

// Shows the text beside it in the player's language. Code goes on writing English into that text,
// and it is translated before anybody sees it.
class LocalizedText : public Component {
public:
    static constexpr int Order = 90;  // after whoever writes, before whoever measures

    Ref<Text> text;
    std::string source, applied;  // the English text, and what stands there now

    void Refresh();

    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    void OnLate(float) override;

private:
    uint32_t stamp = 0;  // of the text when it was last looked at
};

// The text beside it stays as it is.
class NoLocalize : public Component {};
