#pragma once

#include "bus_company/shell/Overlay.h"

// Shows short messages. What answers the player comes at once. What concerns his property is shown
// for its time and then the next, and other news gives way to both.
class Toasts : public OverlayPart {
public:
    void OnCreate() override;
    void OnFrame(float) override;
    bool Showing() const { return toastT > 0; }
    void AddNews(const std::string& text) { news = text; }
    void AddReturn(const std::string& text, Rupiah profit);

private:
    enum class Kind { Answer, Concern, News };
    void Tell(std::string text, Kind kind);
    void TellNext();
    bool Seen() const;
    void PlaceToast();
    void TellOfReturns();

    Box* toastBox = nullptr;
    Text* tToast = nullptr;
    float toastT = 0;  // so long it still stays
    Kind told = Kind::Answer;
    std::string news;  // the latest
    // Buses of which the player has not been told yet that they are back.
    struct Returns {
        int buses = 0;
        Rupiah profit = 0;
        std::string text;  // of the last one
    };
    Returns returns;
    float untilReturns = 0;
    Subscription languages;
};
