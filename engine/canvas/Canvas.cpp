/*
 * Keeps the working canvases up to date and merges what they show into one list of quads. Canvases
 * enter a shared list in OnEnable, and UpdateAll compares the object tree, the change count and
 * the window with what it last saw before it arranges stale layouts. Quads asks Layers, which runs
 * UpdateAll, lets each canvas repaint if needed and sorts the layers by order; when nothing has
 * changed, the stored lists are used again. Conversions between pixels and canvas units go by the
 * outermost canvas.
 */
#include "engine/canvas/Canvas.h"

#include "engine/base/Clock.h"
#include "engine/canvas/CanvasPainter.h"
#include "engine/canvas/DebugBoxes.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Pointer.h"
#include "engine/canvas/WorldView.h"
#include "engine/device/Device.h"
#include "engine/objects/World.h"

#include <array>
#include <cmath>

namespace {

struct Screens {
    std::vector<Canvas*> canvases;     // those that work
    Subscription input, keys, layout;  // while there are any

    // As of the last look at them.
    uint32_t treeStamp = 0, changes = 0;
    int2 window{0};

    // These point into the canvases' own layer lists, so they hold only until a canvas repaints or
    // goes away.
    std::vector<const CanvasLayer*> layers;  // from the lowest to the topmost
    // True while layers matches the canvases; a repaint or a change of the tree, the change count
    // or the window clears it.
    bool collected = false;
    QuadList quads;  // all layers in one list
    // merged tells whether quads was built from the present layers, debugShown whether debug boxes
    // went into it the last time.
    bool merged = false, debugShown = false;
};
// Never destroyed, so a canvas disabled late, while the program ends, still finds it.
Screens& screens = *new Screens;

// Indices count from the start of their own part, so they are raised by the vertices already
// there: after 8 vertices, index 2 becomes 10. Batches move up by the indices already there, which
// is why both counts are taken before anything is added.
void Append(QuadList& all, const QuadList& part) {
    const auto firstVertex = static_cast<uint32_t>(all.vertices.size());
    const auto firstIndex = static_cast<uint32_t>(all.indices.size());
    all.vertices.insert(all.vertices.end(), part.vertices.begin(), part.vertices.end());
    all.indices.reserve(firstIndex + part.indices.size());
    for (uint32_t index : part.indices)
        all.indices.push_back(firstVertex + index);
    for (QuadList::Batch batch : part.batches) {
        batch.firstIndex += firstIndex;
        all.batches.push_back(batch);
    }
}

}  // namespace

Canvas& Canvas::Make(std::string name, int order) {
    Object& object = World::ActiveScene().Add(std::move(name));
    object.Add<Box>();
    Canvas& canvas = object.Add<Canvas>();
    canvas.order = order;
    return canvas;
}

void Canvas::OnEnable() {
    CanvasPart::OnEnable();
    // The first canvas subscribes on behalf of all; the last one to go ends the subscriptions in
    // OnDisable.
    if (screens.canvases.empty()) {
        screens.input = World::At(Phase::Input).Listen(Pointer::Update);
        screens.keys = World::At(Phase::Frame).Listen(Pointer::PressKeys);
        screens.layout = World::At(Phase::Layout).Listen(UpdateAll);
    }
    screens.canvases.push_back(this);
}

void Canvas::OnDisable() {
    CanvasPart::OnDisable();
    std::erase(screens.canvases, this);
    if (screens.canvases.empty()) screens.input = screens.keys = screens.layout = nullptr;
}

// ---- Places ----

const Canvas& Canvas::Root() const {
    const Object* parent = Owner().Parent();
    const Canvas* above = parent ? parent->Above<Canvas>() : nullptr;
    // Climbs to the outermost canvas, whose place, reference and match hold for those inside it.
    return above ? above->Root() : *this;
}

float Canvas::Scale() const {
    const Canvas& root = Root();
    if (root.place == Place::World) return 1;
    const float2 ratio = float2(Device::Now().screen) / float2(root.reference);
    // The exponents add up to 1, so a window twice as large in both directions gives 2 whatever
    // match is.
    return std::pow(ratio.x, 1 - root.match) * std::pow(ratio.y, root.match);
}

float2 Canvas::ToScreen(float2 units) const {
    const Canvas& root = Root();
    if (root.place == Place::Screen) return units * root.Scale();
    const Camera* camera = Camera::Main();
    return camera ? float2(camera->ToScreen(root.Owner().ToWorld(float3(units, 0)))) : float2(0);
}

float2 Canvas::ToCanvas(float2 pixels) const {
    const Canvas& root = Root();
    if (root.place == Place::Screen) return pixels / root.Scale();
    const Camera* camera = Camera::Main();
    if (!camera) return float2(0);

    // Where the line of sight meets the canvas.
    const Camera::Ray ray = camera->Through(pixels);
    const float3 from = root.Owner().ToLocal(ray.from);
    // The difference of two converted points gives the direction in the canvas's own space, with
    // its turn and scale but without its position.
    const float3 along = root.Owner().ToLocal(ray.from + ray.along) - from;
    // The canvas lies at z = 0 there. From z 10 with a step of -2 the quotient is -5, and five
    // steps along the ray arrive at 0.
    return float2(from - along * (from.z / along.z));
}

// ---- Each frame ----

void Canvas::UpdateAll() {
    const int2 window = Device::Now().screen;
    if (screens.treeStamp != Object::TreeStamp() || screens.changes != changes ||
        screens.window != window) {
        screens.treeStamp = Object::TreeStamp();
        screens.changes = changes;
        screens.window = window;
        // A canvas may have gone since the last look, and layers may still point into it, so the
        // list is gathered anew.
        screens.collected = false;
        for (Canvas* each : screens.canvases)
            each->sizesStale = each->lookStale = true;
    }
    for (Canvas* each : screens.canvases) {
        if (each->sizesStale && &each->Root() == each) Layout::Arrange(each->Owner());
        each->sizesStale = false;
    }
    // What the layouts have moved themselves needs no second look.
    screens.treeStamp = Object::TreeStamp();
    screens.changes = changes;
}

bool Canvas::Paint(const Camera* eye) {
    const bool inWorld = place == Place::World;
    const WorldView view(*this, eye);
    // Moving the camera or the canvas need not set a flag, so one in the world is also repainted
    // when its corners differ from the last time. On the screen they stay zero.
    const float4 corners = inWorld ? view.Corners() : float4(0);
    // A running fade calls for a repaint in each new frame but not twice within one, however often
    // Layers is asked.
    const bool fades = fading && paintedIn != Clock::FrameNumber();
    if (!lookStale && !fades && corners == paintedAt) return false;

    // Cleared before painting, so that a change marked meanwhile still counts the next time.
    lookStale = fading = false;
    paintedAt = corners;
    paintedIn = Clock::FrameNumber();
    // One that lies in another canvas is painted with it.
    if (&Root() != this || (inWorld && !view.InSight())) {
        layers.clear();
        // The answer is true although nothing was painted: the layers were just emptied, so the
        // shared list must be gathered again.
        return true;
    }
    const float scale = inWorld ? view.Scale() : Scale();
    fading = CanvasPainter(*this, layers).Paint(scale);
    if (inWorld)
        std::ranges::for_each(layers, [&](CanvasLayer& layer) { view.Place(layer, scale); });
    return true;
}

const std::vector<const CanvasLayer*>& Canvas::Layers() {
    UpdateAll();
    const bool anyInWorld = std::ranges::any_of(
        screens.canvases, [](const Canvas* each) { return each->place == Place::World; });
    const Camera* eye = anyInWorld ? Camera::Main() : nullptr;
    // Paint has to run for each canvas, even after one has already reported a change; with a
    // short-circuit && the later ones would be left out.
    for (Canvas* each : screens.canvases)
        screens.collected &= !each->Paint(eye);
    if (screens.collected) return screens.layers;

    screens.collected = true;
    screens.merged = false;
    screens.layers.clear();
    for (const Canvas* each : screens.canvases) {
        for (const CanvasLayer& layer : each->layers)
            screens.layers.push_back(&layer);
    }
    // Stable, so among layers of equal order those of the canvas enabled later lie on top.
    std::ranges::stable_sort(screens.layers, {}, &CanvasLayer::order);
    return screens.layers;
}

const QuadList& Canvas::Quads() {
    const std::vector<const CanvasLayer*>& layers = Layers();
    const QuadList& debug = DebugBoxes::Quads();
    // debugShown forces one more merge after the debug boxes are gone; without it they would stay
    // in the stored list.
    if (screens.merged && debug.vertices.empty() && !screens.debugShown) return screens.quads;

    screens.merged = true;
    screens.debugShown = !debug.vertices.empty();
    screens.quads.Clear();
    ++screens.quads.stamp;
    for (const CanvasLayer* layer : layers)
        Append(screens.quads, layer->quads);
    Append(screens.quads, debug);
    return screens.quads;
}
