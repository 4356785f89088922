#pragma once

#include "driving/delivery/phone/PhoneKit.h"

#include <array>
#include <functional>

struct ChatMessage {
    std::string sender, text;
    bool mine = false;  // written by the driver
    PhoneIcon icon = PhoneIcon::Chat;
    std::string time = TimeText();
};

// The client's chat, on a telephone that is as high as the window.
class ChatWindow : public Component {
public:
    static ChatWindow& Make();

    std::function<void(int number)> onReply;
    std::function<void()> onClose;

    void Show(const std::string& client, const std::string& from, const std::string& to);
    void Hide() { Owner().SetActive(false); }

    void Add(const ChatMessage& message);
    void Retell();  // all that was written, in the language of now
    void MarkRead();  // what the driver wrote last
    using Replies = std::array<std::string, 3>;
    void OfferReplies(const Replies& replies);
    void HideReplies();
    void ShowTyping(bool on);

    void OnFrame(float) override;

private:
    void Build();
    void AddMessages();
    void AddHeader();
    void AddAvatar();
    void AddInputBar();
    void AddReplies();
    void AddReply(int number, PhoneIcon icon);
    void AddBubble(const ChatMessage& message);
    void ShowStatus(std::string words);
    void SetRoom(float bottom);
    void ScrollToEnd();

    Ref<Box> screen, replies;
    Ref<ScrollView> list;
    Ref<Text> clock, initial, name, from, to, dots, status, today;
    Ref<Object> typing;
    std::array<Ref<Text>, 3> replyTexts;
    std::string lastSender;  // whose name stands over the last messages
    std::vector<ChatMessage> messages;
    const std::string begun = TimeText();
};
