/*
 * Puts the phone together inside the job's control panel: the body, the map and a clock, and for a
 * job with directDelivery also the banner, the dock, the chat and the calls. The parts are joined
 * by fields filled right after each is added. The chat gets its window, notices and sound, the
 * call gets the chat so that it can change the client's patience and write to him, and InHand
 * watches both. PhoneChat and PhoneCall use their window in OnStart, so these fields must be set
 * before that runs.
 */
#include "driving/delivery/phone/DriversPhone.h"

#include "driving/delivery/JobManager.h"
#include "driving/delivery/phone/PhoneCall.h"
#include "driving/delivery/phone/PhoneChat.h"
#include "driving/delivery/phone/PhoneFitAboveControls.h"
#include "driving/delivery/phone/PhoneMapUI.h"
#include "driving/delivery/phone/PhoneNotices.h"
#include "driving/delivery/way/CameraMinimap.h"
#include "driving/delivery/way/GPSRoute.h"

namespace {

constexpr PhonePlate Body[] = {
    {1.2f, 26, PhoneGoldLight}, {2.4f, 25, {0.01f, 0.01f, 0.015f, 1}}, {7, 21, PhoneNavy}};
constexpr float2 Size{204, 362};
constexpr float Top = 34, Bottom = 14;               // of the screen, over and below the map
constexpr float BannerHeight = 48, DockHeight = 28;  // for who has a client

// Where to, and how far it is.
void AddBanner(Box& screen, JobManager& job) {
    constexpr float Height = BannerHeight;
    BoxStyle style = Across("Banner", 31, Height, 8);
    Box& banner = screen.Add(style);
    // Both labels start empty and are kept by the job, so that their text can be set later. They
    // grow from opposite edges, 112 and 62 wide with 2 of margin each, and would overlap in a
    // banner narrower than 178.
    job.nextCityText = AddLabel(banner, "",
        {.name = "Next",
            .anchor = {0, 0.5f},
            .pos = {2, 0},
            .size = {112, Height},
            .font = 18,
            .align = Align::Left,
            .bestFitFrom = 11});
    job.nextCityDistanceText = AddLabel(banner, "",
        {.name = "Distance",
            .anchor = {1, 0.5f},
            .pos = {-2, 0},
            .size = {62, Height},
            .font = 23,
            .color = PhoneGold,
            .align = Align::Right,
            .bold = true,
            .bestFitFrom = 14});
}

void AddMap(Box& screen, JobManager& job, Object& player) {
    Box& window = AddShape(screen, {.name = "Window", .color = Colour{0.14f, 0.19f, 0.28f, 1}});
    window.SetAnchors({0, 0}, {1, 1});
    const bool client = job.directDelivery;
    // The offsets are counted from the edges of the screen. With a client the lower edge rises
    // from 14 to 42 and the upper one comes down from 34 to 82, which leaves room for the dock and
    // the banner.
    window.SetOffsets(
        {0, Bottom + (client ? DockHeight : 0)}, {0, -Top - (client ? BannerHeight : 0)});
    window.Owner().Add<Clip>();
    Box& map = window.Add({.name = "Map"});
    map.Fill();
    auto& picture = map.Owner().Add<CameraMinimap>();
    // A press on the map has to go through to the screen below, whose button opens the chat.
    picture.takesTouches = false;
    picture.Player = player;
    picture.route = job.gpsRoute;
}

// It says where the messages come from.
void AddDock(Box& screen) {
    constexpr float IconSize = 27;
    Box& icon = AddShape(screen, {.name = "ChatIcon",
                                     .anchor = {0.5f, 0},
                                     .pos = {0, 12},
                                     .size = float2(IconSize),
                                     .color = PhoneGreen,
                                     .corner = 7});
    AddPhoneIcon(icon, PhoneIcon::Chat, {.name = "Chat"}).Get<Box>()->Fill(5);
    AddShape(screen, {.name = "HomeBar",
                         .anchor = {0.5f, 0},
                         .pos = {0, 5},
                         .size = {66, 3},
                         .color = PhoneWhite.WithAlpha(0.85f),
                         .corner = 1.5f});
}

// While he holds it in his hand it is not beside the road.
class InHand : public Component {
public:
    Ref<PhoneChat> chat;
    Ref<PhoneCall> call;

    void OnFrame(float) override {
        const bool held = chat->IsOpen() || call->Now() != PhoneCall::State::Idle;
        // Only the opacity changes. Switching the object off would stop this check as well, and
        // would end the call through PhoneCall::OnDisable.
        Get<Group>()->opacity = held ? 0 : 1;
    }
};

}  // namespace

// directDelivery and gpsRoute are read once, while building, so both must be settled before this
// call. The control panel must already exist.
PhoneMapUI& AddDriversPhone(JobManager& job, Object& player) {
    constexpr float Margin = 16;
    Box& controls = *job.ControllPanel->Get<Box>();
    Box& phone = controls.Add(
        {.name = "Phone", .anchor = {1, 1}, .pos = float2(-Margin), .size = Size});
    Box& screen = AddPhoneBody(phone,
        {.name = "Body",
            .anchor = {0.5f, 0.5f},
            .size = Size,
            .color = PhoneGoldDeep,
            .corner = 27},
        Body);
    screen.Get<Image>()->takesTouches = true;
    AddStatusIcons(screen, 0.95f);
    if (job.directDelivery) AddBanner(screen, job);
    AddMap(screen, job, player);
    if (job.directDelivery) AddDock(screen);

    auto& map = phone.Owner().Add<PhoneMapUI>();
    map.clockText = AddLabel(screen, "",
        {.name = "Clock",
            .pos = {16, -7},
            .size = {60, 22},
            .font = 18,
            .align = Align::Left,
            .bold = true});
    phone.Owner().Add<PhoneFitAboveControls>().avoid = {controls.Owner().Below("DriveControls")};

    if (!job.directDelivery) return map;  // nobody waits for him
    auto& chat = phone.Owner().Add<PhoneChat>();
    chat.window = ChatWindow::Make();
    chat.notices = PhoneNotices::Add(phone, screen);
    chat.notifySound = Sound::Packaged("Sounds/Message");
    chat.lateMinInterval = 40;  // more of them would only be noise
    auto& touch = screen.Owner().Add<Button>();
    touch.tints = ButtonTints::None();
    // This captures the component itself and not the local name, so it holds after the function
    // returns, for as long as the phone's object keeps its chat.
    touch.OnClick([&chat] { chat.Open(); });

    auto& call = phone.Owner().Add<PhoneCall>();
    call.chat = chat;
    call.window = CallWindow::Make();
    call.ringtone = Sound::Packaged("Sounds/Ringtone");
    // InHand fetches the Group each frame without a check, so it has to be on the same object.
    phone.Owner().Add<Group>();
    auto& inHand = phone.Owner().Add<InHand>();
    inHand.chat = chat;
    inHand.call = call;
    return map;
}
