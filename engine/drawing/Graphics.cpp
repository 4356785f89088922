#include "engine/drawing/Graphics.h"

#include "engine/base/Log.h"
#include "engine/drawing/DetailLevels.h"
#include "engine/drawing/Weather.h"
#include "engine/drawing/card/CanvasOnCard.h"
#include "engine/drawing/card/Display.h"
#include "engine/drawing/card/EyeOnCard.h"
#include "engine/drawing/card/KeptShadows.h"
#include "engine/drawing/card/LightsOnCard.h"
#include "engine/drawing/card/MirrorOnCard.h"
#include "engine/drawing/card/ProbeOnCard.h"
#include "engine/drawing/card/RendererOnCard.h"
#include "engine/drawing/card/SkyOnCard.h"
#include "engine/objects/World.h"

#include <backend/PixelBufferDescriptor.h>
#include <filament/Fence.h>
#include <filament/Renderer.h>
#include <filament/SwapChain.h>

#include <algorithm>

namespace {

constexpr uint32_t Solid = 0xFF000000;
constexpr size_t WorkOfAStep = 1 << 20;
constexpr uint64_t LongestWait = 30'000'000;  // nanoseconds; then the game goes on without

}  // namespace

// All that the card draws from. What the meshes, textures, materials and renderers hold is with
// them.
class Studio {
public:
    explicit Studio(const Graphics::Options& options) : window(options.window) {
        renderer = Card::Engine().createRenderer();
        renderer->setClearOptions({.clearColor = {0, 0, 0, 1}, .clear = true});
        Resize({options.width, options.height});
        MeshRenderer::SendAllAgain();
    }

    ~Studio() {
        for (const Reading& each : readings)
            each.then({});
        Card::LetGo();
        MeshRenderer::CardCloses();
        Material::CardCloses();
        Mesh::CardCloses();
        Texture::CardCloses();
        Card::Engine().destroy(underway);
        Card::Engine().destroy(renderer);
        Card::Engine().destroy(target);
    }

    void Resize(int2 newSize) {
        size = newSize;
        if (target && window) return;  // it follows its window
        if (target) Card::Engine().destroy(target);
        constexpr uint64_t Readable = filament::SwapChain::CONFIG_READABLE;
        target = window ? Card::Engine().createSwapChain(window, Readable)
                        : Card::Engine().createSwapChain(size.x, size.y, Readable);
    }

    // Brings the card up to date with what has changed since the last picture.
    void Send(const QuadList& quads) {
        const bool newLook = SendEyes();
        if (!eyes.empty()) {
            if (covered)
                Rehearse(newLook);
            else
                SendScene(SIZE_MAX);
        }
        // A plain scene lies on the screen already, and the canvas is drawn right onto it.
        canvas.SetOverScene(onScreen && !Quality::Now().plain);
        canvas.Send(quads, size);
        TextureOnCard::FinishLevels();
    }

    // Whether the last picture is done.
    bool Free() {
        using filament::Fence;
        if (!underway) return true;
        if (underway->wait(Fence::Mode::FLUSH, LongestWait) == Fence::FenceStatus::TIMEOUT_EXPIRED)
            return false;
        Card::Engine().destroy(std::exchange(underway, nullptr));
        return true;
    }

    void Draw() {
        keepsUp = renderer->beginFrame(target);
        if (!keepsUp) return;  // the card is behind: it skips a picture
        Render();
        if (probe && !covered) probe->Draw(*renderer);
        renderer->endFrame();
        if (probe && probe->Finish()) {
            sky.Mirror(probe->Reflections());
            probeIsDone = true;
        }
        underway = Card::Engine().createFence();
        ++drawn;
    }
    void Read(Ref<Texture> texture, std::function<void(PictureData)> then) {
        readings.push_back({texture, std::move(then)});
    }

    void SetCovered(bool now) { covered = now; }
    bool Covered() const { return covered; }
    int Drawn() const { return drawn; }
    bool Ready() const { return !covered || eyes.empty() || restingPictures > 2; }

    PictureData Picture() {
        PictureData picture = PictureData::Filled(size.x, size.y);
        Card::Engine().flushAndWait();
        while (!renderer->beginFrame(target))
            Card::Engine().flushAndWait();
        Render();
        using Buffer = filament::backend::PixelBufferDescriptor;
        renderer->readPixels(0, 0, size.x, size.y,
            Buffer(picture.pixels.data(), picture.pixels.size() * sizeof(uint32_t),
                filament::backend::PixelDataFormat::RGBA, filament::backend::PixelDataType::UBYTE));
        renderer->endFrame();
        Card::Engine().flushAndWait();

        for (uint32_t& pixel : picture.pixels)
            pixel |= Solid;
        return TurnedOver(picture);  // the card reads the upper row first
    }

private:
    // Answers whether the sky or the quality is another one.
    bool SendEyes() {
        std::vector<Camera*> cameras(Camera::All().begin(), Camera::All().end());
        std::ranges::stable_sort(cameras, {}, &Camera::order);
        const auto others = std::ranges::stable_partition(
            cameras, [](const Camera* each) { return !each->target; });
        onScreen = cameras.size() - others.size();
        const auto sizeOf = [this](const Camera& camera) {
            const Ref<Texture> into = camera.target;
            return into ? int2(into->Width(), into->Height()) : size;
        };
        const bool added = eyes.size() < cameras.size();
        while (eyes.size() < cameras.size())
            eyes.push_back(std::make_unique<EyeOnCard>(eyes.size()));
        eyes.resize(cameras.size());
        for (size_t i = 0; i < cameras.size(); ++i) {
            eyes[i]->SendPose(*cameras[i], sizeOf(*cameras[i]));
            eyes[i]->SetOverOthers(i > 0 && i < onScreen);
        }
        if (RendererOnCard::SetEyes(cameras)) LookWithNewEyes();
        const bool newLook = !cameras.empty() && SendLook(added);
        for (size_t i = 0; i < cameras.size(); ++i)
            eyes[i]->SendLook(*cameras[i], sizeOf(*cameras[i]), *sentSky, Quality::Now());
        if (!covered && onScreen) SendProbe();
        if (const Camera* main = Camera::Main()) DetailLevels::ChooseAll(*main);
        SendMirror();
        return newLook;
    }

    static void LookWithNewEyes() {
        for (MeshRenderer* each : FindAll<MeshRenderer>()) {
            if (each->onCard) each->onCard->LookAgain();
        }
    }

    bool SendLook(bool anew) {
        const Weather& weather = World::ActiveScene().Settings<Weather>();
        const SkySettings settings = weather.Over(World::ActiveScene().Settings<SkySettings>());
        SendSurroundings(settings, weather);
        const bool newSurroundings = std::exchange(probeIsDone, false);
        anew |= newSurroundings;
        if (!anew && settings == sentSky && Quality::Now() == sentQuality) return false;
        const Quality& now = Quality::Now();
        const bool otherMaterials = sentQuality && (sentQuality->plain != now.plain ||
                                                       sentQuality->lean != now.lean);
        if (otherMaterials) {
            Card::LetGo();
            MeshRenderer::CardCloses();
            Material::CardCloses();
            Card::Engine().flushAndWait();  // or the card would have to hold the scene twice
            MeshRenderer::SendAllAgain();
        }
        TextureOnCard::QualityChanges();
        if (!shadows) shadows = std::make_unique<KeptShadows>();
        const bool newSky = settings != sentSky || otherMaterials || newSurroundings;
        sentSky = settings;
        if (newSky) SendSky();
        sentQuality = Quality::Now();
        return true;
    }

    void SendSky() { sky.Send(*sentSky, LightsOnCard::LeftToSky(Quality::Now())); }

    void SendMirror() {
        // It is rehearsed with the scene, or the first rain would begin with a jerk.
        const bool wanted = onScreen && Quality::Now().mirrors && sentSky &&
                            (covered || sentSky->wet > 0);
        if (!wanted || (mirror && mirror->size != size)) mirror.reset();
        if (!wanted) return;
        if (!mirror) mirror = std::make_unique<MirrorOnCard>(size);
        mirror->Send(eyes.front()->View());
    }

    // It sees what the first eye sees.
    void SendProbe() {
        const auto all = ReflectionProbe::All();
        const auto shown = std::ranges::find(
            all, &World::ActiveScene(), [](ReflectionProbe* each) { return &each->GetScene(); });
        if (shown == all.end() || !Quality::Now().mirrors) {
            if (!probe) return;
            sky.Mirror(nullptr);
            SendSky();  // or this picture would still mirror what is gone
            probe.reset();
            return;
        }
        if (!probe) probe = std::make_unique<ProbeOnCard>();
        probe->Send(**shown, sentSky->intensity, EyeOnCard::Bit(0));
    }

    static void SendSurroundings(const SkySettings& settings, const Weather& weather) {
        Surroundings surroundings{settings.glow, weather.rain, settings.wet, weather.pools};
        // The card's z turns round, and with it north and south.
        for (size_t i = 0; i < std::min(weather.roofs.size(), surroundings.roofs.size()); ++i) {
            const float4& roof = weather.roofs[i];
            surroundings.roofs[i] = {roof.x, -roof.w, roof.z, -roof.y};
        }
        for (size_t i = 0; i < std::min(weather.lamps.size(), surroundings.lamps.size()); ++i)
            surroundings.lamps[i] = {ToCard(weather.lamps[i]), 1};
        if (MaterialOnCard::SetSurroundings(surroundings) && Quality::Now().lean)
            MeshRenderer::SendGroundAgain();
    }

    bool SendScene(size_t mostWork) {
        RendererOnCard::SendMoved();
        Scene& scene = World::ActiveScene();
        lights.Send(
            Quality::Now(), scene.Settings<Weather>().SunShare(scene.Settings<SkySettings>()));
        const bool news = MeshRenderer::SendChanged(mostWork);
        newShadows |= shadows && shadows->Send(lights.Sun(), covered && !news);
        return news;
    }

    // The card gets to know a covered scene in small steps, each with a tiny picture: first the
    // sky, then what is new of the renderers, and at last the whole.
    void Rehearse(bool newLook) {
        if (newLook) {
            step = Step::Nothing;
            skyIsNew = true;
            restingPictures = 0;
        } else if (keepsUp) {
            const bool news = SendScene(std::exchange(skyIsNew, false) ? 0 : WorkOfAStep);
            restingPictures = news ? 0 : restingPictures + 1;
            step = news ? Step::Newcomers : restingPictures == 1 ? Step::Everything : Step::Nothing;
        }
        for (const auto& eye : eyes)
            eye->Rehearse(step == Step::Newcomers);
    }

    void Render() {
        if (std::exchange(newShadows, false)) renderer->render(&shadows->View());
        if (!covered || step != Step::Nothing) {
            if (mirror) mirror->Draw(*renderer);
            // What the screen shows of others' pictures has to be there first.
            for (size_t i = onScreen; i < eyes.size(); ++i)
                eyes[i]->Draw(*renderer);
            for (size_t i = 0; i < onScreen; ++i)
                eyes[i]->Draw(*renderer);
        }
        renderer->render(&canvas.View());
        if (covered) return;
        for (const auto& [texture, then] : std::exchange(readings, {})) {
            if (texture)
                TextureOnCard::Of(texture)->Read(*renderer, then);
            else
                then({});
        }
    }

    void* window;
    int2 size{0};
    filament::SwapChain* target = nullptr;
    filament::Renderer* renderer;
    filament::Fence* underway = nullptr;  // behind the last picture

    LightsOnCard lights;
    std::unique_ptr<KeptShadows> shadows;  // from the first scene on
    bool newShadows = false;
    std::unique_ptr<MirrorOnCard> mirror;  // while the ground is wet
    SkyOnCard sky;
    std::unique_ptr<ProbeOnCard> probe;
    bool probeIsDone = false;  // and the sky has not heard of it
    CanvasOnCard canvas;
    std::vector<std::unique_ptr<EyeOnCard>> eyes;  // one for each camera that is on
    size_t onScreen = 0;                           // so many draw there; the others come after them
    std::optional<SkySettings> sentSky;
    std::optional<Quality> sentQuality;

    struct Reading {
        Ref<Texture> texture;
        std::function<void(PictureData)> then;
    };
    std::vector<Reading> readings;

    int drawn = 0;
    bool keepsUp = true;

    bool covered = false;
    enum class Step { Nothing, Newcomers, Everything } step = Step::Nothing;
    bool skyIsNew = false;
    int restingPictures = 0;  // since there was something new
};

namespace {

Studio* studio = nullptr;

}  // namespace

bool Graphics::Open(const Options& options) {
    if (studio) return true;
    if (!options.idle && !HasDisplay()) {
        Log::Warning("[Graphics] No display: the game runs without pictures");
        return false;
    }
    if (!Card::Open(options.idle)) {
        Log::Error("[Graphics] The graphics card could not be opened");
        return false;
    }
    studio = new Studio(options);
    return true;
}

void Graphics::Close() {
    if (!studio) return;
    delete std::exchange(studio, nullptr);
    Card::Close();
}

bool Graphics::Opened() {
    return studio;
}

void Graphics::Resize(int width, int height) {
    if (studio && width > 0 && height > 0) studio->Resize({width, height});
}

void Graphics::SetCovered(bool covered) {
    if (studio) studio->SetCovered(covered);
}

bool Graphics::Covered() {
    return studio && studio->Covered();
}

bool Graphics::Ready() {
    return !studio || studio->Ready();
}

void Graphics::Draw(const QuadList& canvas) {
    if (!studio || !studio->Free()) return;
    studio->Send(canvas);
    studio->Draw();
}

PictureData Graphics::Picture() {
    return studio ? studio->Picture() : PictureData{};
}

void Graphics::Read(Ref<Texture> drawn, std::function<void(PictureData)> then) {
    if (studio)
        studio->Read(drawn, std::move(then));
    else
        then({});
}

int Graphics::Drawn() {
    return studio ? studio->Drawn() : 0;
}
