/*
 * The owner sets the three callbacks, then leads the window through Ring, Talk and Hide, with
 * SetStatus for the line under the name.
 */
#pragma once

#include "driving/delivery/phone/PhoneKit.h"

#include <functional>

// A telephone that rings, over everything else.
class CallWindow : public Component {
public:
    static CallWindow& Make();

    std::function<void()> onAccept, onDecline, onEnd;

    void Ring(const std::string& caller, std::string status);
    void Talk(std::string subtitle);
    void SetStatus(std::string words, float alpha = 1);
    void Hide() { Owner().SetActive(false); }

private:
    void Build();
    struct Key {
        const char* name;
        float share;  // of the screen's width
        Colour colour;
        PhoneIcon icon;
        std::string label;
        // Refers to a callback of the window, which may therefore be set after the button is
        // built.
        std::function<void()>& action;
    };
    void AddKey(Box& keys, const Key& key);

    Ref<Text> initial, name, status, subtitle;
    Ref<Object> ringKeys, endKey;
    Subscription languages;
};
