#pragma once

#include "driving/delivery/phone/PhoneKit.h"

// What the small telephone beside the road says of the chat: a new message for a moment, and how
// many are unread.
class PhoneNotices : public Component {
public:
    static PhoneNotices& Add(Box& phone, Box& screen);

    void Announce(const std::string& sender, const std::string& text);
    void Dismiss();
    void SetUnread(int count);

    void OnFrame(float) override;

private:
    void AddToast(Box& screen);
    void AddBadge(Box& phone);

    Ref<Box> toast, badge;
    Ref<Text> senderText, messageText, countText;
    float left = 0;  // seconds
};
