#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"

// Another game of the maker, shown while scenes load. A small document says which one. Packaged
// with the game, it names the other modes, which take turns. Of one on the web, what is known stays
// in the preferences, and its picture in the data folder.
class FeaturedGame : public Component {
public:
    Ref<Object> featuredPanel;
    Ref<RawImage> featuredImage;
    Ref<Text> caption;

    void Show();  // if there is something to show
    void Hide();
    void TombolDownloadGame();  // a tap on the panel

    void OnEnable() override;

private:
    Routine Check();
    void Process(const struct PromoData& promo);
    void Refresh();
    Routine LoadImage(std::string address);
    void Put(Ref<Texture> picture);

    std::string activeLink;
    bool imageReady = false;
    bool viewLogged = false;
};
