#include "car_wash/screens/ResultCard.h"

#include "car_wash/business/CarWashAlbum.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/Money.h"
#include "car_wash/screens/WashSounds.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"
#include "engine/drawing/Graphics.h"
#include "places/Layers.h"

using namespace wash;

namespace {

using State = WashSequenceController::MachineState;

constexpr int Stars = 5;
constexpr float2 PhotoSize{160, 90};
constexpr int HappyVip = 3;  // of the feed's icons

std::string PackageOf(const Customer& customer) {
    return TX::T(Customer::PackageNames[size_t(std::max(customer.chosen, 0))]);
}
std::string DirtOf(const Customer& customer) {
    return TX::T(Customer::DirtNames[size_t(customer.dirtType)]);
}

int StarsFor(float satisfaction) {
    return std::clamp(HalfEven<int>(satisfaction * Stars), 1, Stars);
}

void Sparkle(Particles& sparks, float3 over) {
    constexpr int Sparks = 60;
    for (int i = 0; i < Sparks; ++i) {
        const float3 place(
            Random::Float(-1.1f, 1.1f), Random::Float(-0.7f, 0.7f), Random::Float(-2.3f, 2.3f));
        sparks.Emit({.place = over + place,
            .velocity = {0, Random::Float(0.1f, 0.6f), 0},
            .life = 1.2f,
            .size = Random::Float(0.06f, 0.16f)});
    }
}

}  // namespace

void ResultCard::OnStart() {
    constexpr float Width = 348, Edge = 10;
    card = Plate(*Component::Get<Box>(), {.name = "Result",
                                             .anchor = {0, 0},
                                             .pivot = float2(0.5f),
                                             .pos = {190, 246},
                                             .size = {Width, 222},
                                             .color = Foam.WithAlpha(0.97f),
                                             .corner = 16});
    card->Get<Graphic>()->takesTouches = false;
    group = card->Owner().Add<Group>();
    group->takesTouches = false;
    group->opacity = 0;
    const auto photo = [&](float x, const char* english) -> RawImage& {
        Box& box = card->Add({.name = "Photo", .pos = {x, -Edge}, .size = PhotoSize});
        auto& image = box.Owner().Add<RawImage>();
        Box& label = Plate(box, {.anchor = {0, 0},
                                    .pos = {6, 6},
                                    .size = {72, 22},
                                    .color = Ink.WithAlpha(0.75f),
                                    .corner = 11});
        T(label, english, {.pos = {4, -1}, .size = {64, 20}, .font = 16, .align = Align::Centre});
        return image;
    };
    // TX
    beforeImage = photo(Edge, "BEFORE");
    afterImage = photo(Width - Edge - PhotoSize.x, "AFTER");

    const auto line = [&](float y, int font, Colour colour) {
        return &T(*card, "",
            {.pos = {14, y},
                .size = {Width - 28, float(font) + 9},
                .font = font,
                .color = colour,
                .bold = font > 17});
    };
    title = line(-106, 19, Ink);
    amount = line(-132, 25, Hex(0x0F8F4F));
    detail = line(-166, 16, Hex(0x3F6D90));
    for (int i = 0; i < Stars; ++i)
        stars.push_back(&Star(*card, {26 + float(i) * 26, -202}, 23));

    for (auto* photos : {&before, &after}) {
        for (Photo& each : *photos)
            each = AddPhoto();
    }
    for (const Ref<WashSequenceController>& bay : forecourt->queue->sequences) {
        listeners.push_back(bay->OnStateChanged.Listen([this, bay](State state) {
            if (state == State::PreRinse && bay->Current)
                Take(before[size_t(bay->bayIndex)], *bay->Current);
        }));
        listeners.push_back(bay->OnCarPaid.Listen(
            [this](Car& car, int price, float mood) { OnPaid(car, price, mood); }));
    }
}

ResultCard::Photo ResultCard::AddPhoto() {
    constexpr int Sharpness = 2;  // pixels for a unit
    Object& object = GetScene().Add("Photo eye");
    auto& eye = object.Add<Camera>();
    eye.fieldOfView = 46;
    eye.nearest = 0.1f;
    eye.farthest = 60;
    eye.effects = eye.shadows = eye.smoothEdges = false;
    eye.layers = ~(1u << Layers::WashMachine);
    const int2 pixels = int2(PhotoSize) * Sharpness;
    const Ref<Texture> film = Texture::Make(PictureData::Filled(pixels.x, pixels.y, 0xFF604020));
    eye.target = film;
    eye.SetEnabled(false);
    return {eye, film, {}};
}

void ResultCard::OnDestroy() {
    for (const auto* photos : {&before, &after}) {
        for (const Photo& photo : *photos) {
            // Without its film it draws onto the screen.
            if (photo.eye) photo.eye->SetEnabled(false);
            if (photo.film) photo.film->Destroy();
        }
    }
}

// From beside its nose.
void ResultCard::Take(Photo& photo, const Car& car) {
    const float3 middle = car.Owner().Position(), from = middle + float3(3.3f, 1.55f, 3.6f);
    photo.eye->Owner().SetPose(from, LookAlong(middle + float3(0, 0.75f, 0) - from));
    photo.eye->SetEnabled(true);
    // The end of an earlier photo would close the eye before this one is drawn.
    Stop(photo.taking);
    photo.taking = Start(Expose(photo.eye));
}

Routine ResultCard::Expose(Ref<Camera> eye) {
    // Not every frame becomes a picture.
    co_await Until(
        [drawn = Graphics::Drawn()] { return Graphics::Drawn() > drawn || !Graphics::Opened(); });
    if (eye) eye->SetEnabled(false);
}

void ResultCard::OnPaid(Car& car, int price, float satisfaction) {
    const auto bay = size_t(std::max(car.bayIndex, 0));
    beforeImage->texture = before[bay].film;
    afterImage->texture = after[bay].film;
    Take(after[bay], car);
    Sparkle(*sparkle, car.Owner().Position() + float3(0, 1, 0));
    Fill(car, price, satisfaction);
    shown = 0;
    WashSounds::Good();
    AddHistory(car, price);
    business->Get<CarWashAlbum>()->Enter(
        car.displayName, car.dirtType, forecourt->queue->CarNames());
}

void ResultCard::Fill(const Car& car, int price, float satisfaction) {
    title->Set((car.vip ? "VIP  " : "") + TX::T(car.displayName) + "  -  " + DirtOf(car));
    amount->Set(
        "+ " + Rp(price) + (car.tip > 0 ? "   " + TX::F("tip Rp {0}", Dotted(car.tip)) : ""));
    const int cleaned = car.dirt->SpotsCleaned(), spots = int(car.dirt->spots.size());
    detail->Set(
        car.Matched()
            ? TX::F("Package {0} (match)   Spots {1}/{2}", PackageOf(car), cleaned, spots)
            : TX::F("Package {0} (no match)   Spots {1}/{2}", PackageOf(car), cleaned, spots));
    const int lit = StarsFor(satisfaction);
    for (int i = 0; i < Stars; ++i)
        stars[size_t(i)]->SetColor(i < lit ? StarOn : Hex(0xCCD4DE));
}

void ResultCard::AddHistory(const Car& car, int price) {
    auto& save = *business->Get<CarWashSaveManager>();
    save.AddHistory(DateText(Clock::Local(), "HH:mm") + "|" + (car.vip ? "VIP " : "") +
                    TX::T(car.displayName) + "|" + PackageOf(car) + " - " + DirtOf(car) + "|" +
                    std::to_string(price + car.tip));
    if (!car.vip) return;
    constexpr int HappyFrom = 3;
    const int given = StarsFor(car.satisfaction);
    save.Activity(HappyVip, given >= HappyFrom && car.tip > 0
                                ? TX::F("VIP customer happy, tip Rp {0}", Dotted(car.tip))
                                : TX::F("VIP customer gave {0} of 5 stars", given));
}

void ResultCard::OnFrame(float dt) {
    constexpr float Appear = 0.25f, Stay = 3.4f, Fade = 0.4f, Grow = 0.2f;
    if (shown < 0) return;
    shown += dt;
    group->opacity = Clamp01(std::min(shown / Appear, 1 - (shown - Stay) / Fade));
    card->SetScale(shown < Grow ? 0.85f + 0.18f * shown / Grow
                                : 1.03f - 0.03f * Clamp01((shown - Grow) / Grow));
    if (shown > Stay + Fade) shown = -1;
}
