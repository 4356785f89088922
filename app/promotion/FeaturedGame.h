#pragma once

#include "engine/canvas/Image.h"

// Another game of the maker, shown while scenes load. A small document on the web says which one;
// what is known of it stays in the preferences, and its picture in the data folder.
class FeaturedGame : public Component {
public:
    Ref<Object> featuredPanel;
    Ref<RawImage> featuredImage;

    void Show();  // if there is something to show
    void Hide();
    void TombolDownloadGame();  // a tap on the panel

    void OnEnable() override;

private:
    Routine Check();
    void Process(const struct PromoData& promo);
    void Refresh();
    Routine LoadImage(std::string address);

    std::string activeLink;
    bool imageReady = false;
    bool viewLogged = false;
};
