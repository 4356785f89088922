#pragma once

#include "bus_company/look/OverlayKit.h"
#include "bus_company/sim/CorvaSim.h"
#include "engine/sound/SoundSource.h"

#include <deque>
#include <functional>
#include <span>
#include <string>
#include <utility>
#include <vector>

// What every screen and dialog of the company's interface can ask for: the panel with one screen
// at a time, one dialog at a time, toasts, clicks, and what is offered for an advert.
//
// A screen or dialog is a part of the overlay: a component with a file pair of its own. It is drawn
// anew whenever something changes, so its fields hold only what the player has chosen in it, and
// its buttons hold uids, not records.
//
//   class LoanDesk : public OverlayPart {  // LoanDesk.h
//   public:
//       void Fill(Box& body);
//
//   private:
//       bool onlyOpen = false;
//   };
//
//   void LoanDesk::Fill(Box& body) {  // LoanDesk.cpp
//       ScrollView& list = Scroll(body, 50);
//       for (const LoanState& loan : sim->S.loans) {
//           Box& row = Row(list, 64);
//           T(row, ShortRp(loan.remaining), {.pos = {16, -12}, .size = {420, 32}, .font = 18});
//           RowBtn(row, "REPAY", 90, {150, 50}, Gold,
//               ui->Do([this, uid = loan.uid] { sim->Repay(uid); }));
//       }
//   }
//
// A tab of the panel gets a line in screens/Screens.cpp. Everything else is opened by whoever needs
// it: `ui->Part<RoutePicker>().Open(bus.uid)`. What keeps nothing may also be a function that takes
// the overlay: `void WorkshopScreen(Overlay& ui, Box& body)`.
class Overlay : public Component, public OverlayKit {
public:
    static constexpr int Order = -50;  // after the company itself, before the depot

    Ref<Sound> clickClip, cashClip;
    CorvaSim* sim = nullptr;  // from its creation on

    template <class T> T& Part() { return Owner().GetOrAdd<T>(); }
    Box& Root() { return *Get<Box>(); }

    // ---- Panel.cpp: the panel and what is open in it ----
    Box *safe = nullptr, *content = nullptr;  // clear of display cut-outs; the panel's place
    std::string screen;  // the open one, as its tab is called; "" while the panel is closed
    std::string sub;     // its sub-tab; "" is the first

    void Open(const std::string& tab, const std::string& subTab = "");
    std::function<void(int uid)> OpenBus;  // its schedule
    void Close();
    bool PanelOpen() const { return content && content->Owner().Active(); }
    void Render();      // builds the open screen anew
    bool Idle() const;  // nobody would notice that
    void SubTabs(
        Box& body, const std::vector<std::pair<const char*, const char*>>& tabs);  // label, key
    static ScrollView* ListScroll(Box& root);

    // Each with what fills the panel's body. An unknown tab has the first one's title and is empty.
    struct Screen {
        const char *name, *title;
        void (*fill)(Overlay& ui, Box& body);
    };
    std::span<const Screen> screens;

    // ---- Dialogs.cpp: one at a time, over everything. It takes every touch behind it ----
    Ref<Object> modal;
    Box& Modal(float width, float height);  // the card to build on
    void CloseModal();
    void Dismiss();                         // with the click
    enum class Answer { Helps, Destroys };  // what cannot be had back takes no key
    void Confirm(
        const std::string& question, std::function<void()> yes, Answer answer = Answer::Helps);

    // ---- What the player hears and reads ----
    void Click();
    void CashSound(float volume = 1);
    // What most buttons do: the click, the change, and the screen anew.
    std::function<void()> Do(std::function<void()> change);
    std::deque<std::string> toasts;  // translated texts that wait to be shown
    void Toast(std::string text) { toasts.push_back(std::move(text)); }

    // ---- AdButton.cpp: what can be had for watching an advert looks the same everywhere ----
    struct AdPlace {
        float2 anchor{0.5f, 0}, pos{0}, size{300, 64};  // `pos` is its middle
        bool under = false;  // right below other words, which its badge may not touch
    };
    static Box& AdBtn(Box& parent, std::string title, std::string caption, const AdPlace& place,
        bool ready, std::function<void()> action);
    // The reward comes once the advert has been watched. It tells the player by AdOk.
    void Watch(const char* placement, std::function<void(const std::string& claim)> reward,
        const std::string& otherwise = "");  // what he can still do without it
    void AdOk(std::string message);
    void AdFailed(const std::string& why);

private:
    std::string lastScrollKey;
    Subscription scrolls;
    double lastScrollInput = -10;
};

// A screen or dialog that remembers what was chosen in it.
class OverlayPart : public Component, public OverlayKit {
public:
    void OnCreate() override {
        ui = Get<Overlay>();
        sim = ui->sim;
    }

protected:
    Overlay* ui = nullptr;  // on the same object
    CorvaSim* sim = nullptr;
};
