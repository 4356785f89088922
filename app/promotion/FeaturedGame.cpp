/*
 * Keeps one promotion of another game and fills a panel with its picture, caption and link.
 * OnEnable takes the promotion from the list of own games or, when that is empty, from a web feed.
 * Process writes it to the Preferences and Refresh reads it back from there, so that the stored
 * one serves between two checks. LoadImage gets the picture from the package, the cached file or
 * the web, and Put marks it as ready. Show opens the panel only with that mark and an enabled
 * promotion.
 */
#include "app/promotion/FeaturedGame.h"

#include "app/analytics/GameAnalytics.h"
#include "app/cloud/LastTime.h"
#include "app/promotion/OwnGames.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Preferences.h"
#include "engine/base/Resources.h"
#include "engine/base/TX.h"
#include "engine/base/Text.h"
#include "engine/web/Web.h"

namespace {

constexpr double CHECK_INTERVAL_HOURS = 6;
constexpr LastTime LastCheck{"CP_LastCheck"};
constexpr const char *PREF_ENABLE = "CP_Enable", *PREF_CAMPAIGN = "CP_Campaign",
                     *PREF_PROMO_IMAGE_URL = "CP_ImageUrl",
                     *PREF_PROMO_TARGET_LINK = "CP_TargetLink";
constexpr int JpegQuality = 90;

std::string CachedImage() {
    return Files::InData("featured_game.jpg");
}

std::string Campaign() {
    // The default is for reports and logs. Process compares with the plain stored text, where
    // "unknown" plays no part.
    return Preferences::GetText(PREF_CAMPAIGN, "unknown");
}

void Warn(const std::string& text) {
    Log::Warning("[FeaturedGame] " + text);
}

std::optional<PromoData> Read(const WebAnswer& answer) {
    PromoData promo;
    std::string error;
    if (!answer.ok)
        Warn("JSON Request Failed: " + answer.error);
    else if (Trim(answer.text).empty())
        Warn("JSON Empty");
    else if (answer.text.find("\"enable\"") == answer.text.npos)
        Warn("Invalid JSON: enable not found");
    else if (!FromJson(answer.text, promo, &error))
        Warn("JSON Error: " + error);
    else
        return promo;
    return {};
}

PictureData ReadCachedImage() {
    std::string file;
    // With no file, or one that can't be read, the picture is empty, and LoadImage turns to the
    // web.
    if (!Files::Exists(CachedImage()) || !Files::Read(CachedImage(), file)) return {};
    return ReadPicture({reinterpret_cast<const uint8_t*>(file.data()), file.size()});
}

void CacheImage(const PictureData& picture) {
    const std::vector<uint8_t> jpeg = WriteJpeg(picture, JpegQuality);
    std::string error;
    // A failed save costs another download later, but the picture in hand is still used.
    if (!Files::Write(
            CachedImage(), {reinterpret_cast<const char*>(jpeg.data()), jpeg.size()}, &error))
        Warn("Cache save failed: " + error);
}

}  // namespace

void FeaturedGame::OnEnable() {
    // A check or download from the last time must not go on beside a new one.
    StopAll();
    Hide();
    const std::vector<PromoData> own = OwnGames::Others(Resources::Setting("GameLinks.Promo"));
    if (!own.empty()) {
        // Shared by all panels and kept when one is closed: with three games the turns go 0, 1, 2
        // and 0 again.
        static size_t turn = 0;  // another one each time
        Process(own[turn++ % own.size()]);
        Refresh();
    } else if (LastCheck.HoursAgo() >= CHECK_INTERVAL_HOURS) {
        Start(Check());
    } else {
        Refresh();
    }
}

Routine FeaturedGame::Check() {
    const std::string feed = Resources::Setting("GameLinks.Promo");
    if (Trim(feed).empty()) {
        Warn("GameLinks.Promo kosong.");
    } else if (const auto promo = Read(co_await Web::Get(feed))) {
        Process(*promo);
        // Set only after an answer that Read accepts. After a failure the old time stays, and the
        // next enabling tries again.
        LastCheck.SetNow();
        Preferences::Save();
    }
    // Also after a failure, so that an earlier promotion still gets its picture.
    Refresh();
}

void FeaturedGame::Process(const PromoData& promo) {
    // Stored before all else, since Refresh and Show ask for it later, and a promotion switched
    // off has to stay off.
    Preferences::SetInt(PREF_ENABLE, promo.enable);
    if (!promo.enable) {
        Hide();
        return Log::Info("[FeaturedGame] Promo Disabled");
    }
    // The campaign, picture and link stored before stay as they are.
    if (promo.campaign.empty() || promo.image.empty() || promo.url.empty())
        return Warn("Promo Data Incomplete");

    // Both comparisons have to come before the new texts are stored below, or nothing would ever
    // seem new.
    const bool newCampaign = promo.campaign != Preferences::GetText(PREF_CAMPAIGN);
    if (newCampaign || promo.image != Preferences::GetText(PREF_PROMO_IMAGE_URL)) {
        // The file has the same name for all campaigns, so an old picture would pass for the new
        // one.
        Files::Delete(CachedImage());
        imageReady = false;
    }
    Preferences::SetText(PREF_CAMPAIGN, promo.campaign);
    Preferences::SetText(PREF_PROMO_IMAGE_URL, promo.image);
    Preferences::SetText(PREF_PROMO_TARGET_LINK, promo.url);
    if (newCampaign) Log::Info("[FeaturedGame] New Campaign: " + promo.campaign);
}

void FeaturedGame::Refresh() {
    const std::string address = Preferences::GetText(PREF_PROMO_IMAGE_URL);
    // Kept for the button, which does nothing while the link is empty.
    activeLink = Preferences::GetText(PREF_PROMO_TARGET_LINK);
    const std::string title = OwnGames::Title(activeLink);
    caption->Set(title.empty() ? TX::T("Get our other game") : title);
    if (Preferences::GetInt(PREF_ENABLE) != 1 || address.empty() || activeLink.empty())
        Hide();
    else if (!imageReady)
        Start(LoadImage(address));
}

// A cached picture is there before the first wait, so that it can be shown at once.
Routine FeaturedGame::LoadImage(std::string address) {
    // The address can also name a packaged picture, which needs neither the cache nor the web.
    if (const Ref<Texture> packaged = Texture::Packaged(address)) {
        Put(packaged);
        co_return;
    }
    PictureData picture = ReadCachedImage();
    if (picture.Empty()) {
        WebAnswer answer = co_await Web::GetPicture(address);
        if (!answer.ok) {
            Warn("Image download failed: " + answer.error);
            // imageReady is still false here, so Show keeps the panel closed too.
            co_return Hide();
        }
        picture = std::move(answer.picture);
        CacheImage(picture);
    }
    Put(Texture::Make(std::move(picture)));
}

void FeaturedGame::Put(Ref<Texture> picture) {
    if (const Ref<Texture> before = featuredImage->texture) before->Destroy();
    featuredImage->texture = picture;
    // Show waits for this; Process takes it back when the campaign or the picture's address
    // changes.
    imageReady = true;
}

void FeaturedGame::Show() {
    const bool shown = imageReady && Preferences::GetInt(PREF_ENABLE) == 1;
    featuredPanel->SetActive(shown);
    // Logs a view once until Hide resets the flag. A call that leaves the panel closed returns
    // before the flag is touched, and so does not use up the view.
    if (!shown || std::exchange(viewLogged, true)) return;
    GameAnalytics::FeaturedGameView(Campaign());
    Log::Info("[FeaturedGame] View: " + Campaign());
}

void FeaturedGame::Hide() {
    featuredPanel->SetActive(false);
    // The next time the panel shows counts as a new view.
    viewLogged = false;
}

void FeaturedGame::TombolDownloadGame() {
    if (activeLink.empty()) return;
    GameAnalytics::FeaturedGameClick(Campaign());
    Log::Info("[FeaturedGame] Click: " + Campaign());
    // A text that comes back from Open replaces the caption; an empty one leaves it.
    const std::string first = OwnGames::Open(activeLink);
    if (!first.empty()) caption->Set(first);
}
