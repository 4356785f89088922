#include "engine/drawing/Camera.h"
#include "engine/drawing/Graphics.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/card/MaterialOnCard.h"
#include "engine/drawing/card/MeshOnCard.h"
#include "engine/objects/World.h"

#include <benchmark/benchmark.h>
#include <filament/Camera.h>
#include <filament/RenderableManager.h>
#include <filament/Renderer.h>
#include <filament/Scene.h>
#include <filament/TransformManager.h>
#include <filament/View.h>
#include <filament/Viewport.h>
#include <utils/EntityManager.h>

// What the game's own layer adds to a frame: a yard of 40 buses, once through the layer and once
// straight through the graphics library. The difference should stay below 0.3 ms. Nothing is really
// drawn.

namespace {

constexpr int Buses = 40, PartsOfABus = 30;

float3 PlaceOf(int bus, float shift) {
    return {float(bus % 10) * 4.4f - 22, 0, float(bus / 10) * 14 + 20 + shift};
}

float3 PlaceOfPart(int part) {
    return {float(part % 3) - 1, float(part / 3 % 3), float(part / 9) * 3 - 5};
}

void ThroughTheLayer(benchmark::State& state) {
    Graphics::Open({.idle = true});
    std::vector<Object*> buses;
    World::AddScene("Yard", "", [&](Scene& scene) {
        scene.Add("Eye").Add<Camera>();
        const Ref<Material> material = Material::Make("solid");
        for (int i = 0; i < Buses; ++i) {
            buses.push_back(&scene.Add("Bus"));
            for (int part = 0; part < PartsOfABus; ++part) {
                Object& object = buses.back()->Add("Part");
                object.SetLocalPosition(PlaceOfPart(part));
                object.Add<MeshRenderer>(UnitBox(), material);
            }
        }
    });
    float shift = 0;
    for (auto _ : state) {
        shift += 0.01f;
        for (int i = 0; i < state.range(0); ++i)
            buses[i]->SetLocalPosition(PlaceOf(i, shift));
        Graphics::Draw({});
    }
    World::Clear();
    Graphics::Close();
}
BENCHMARK(ThroughTheLayer)
    ->ArgName("driving")
    ->Arg(0)
    ->Arg(10)
    ->Arg(Buses)
    ->Unit(benchmark::kMillisecond);

// The same yard as someone would write it who knows only the graphics library.
void StraightThrough(benchmark::State& state) {
    Card::Open(true);
    filament::Engine& engine = Card::Engine();
    auto& entities = utils::EntityManager::get();
    auto& transforms = engine.getTransformManager();
    filament::SwapChain* target = engine.createSwapChain(1280, 720);
    filament::Renderer* renderer = engine.createRenderer();
    filament::View* view = engine.createView();
    const utils::Entity eye = entities.create();
    filament::Camera* camera = engine.createCamera(eye);
    camera->setProjection(40, 1280 / 720.0, 0.3, 1500);
    view->setCamera(camera);
    view->setScene(&Card::Scene());
    view->setViewport({0, 0, 1280, 720});

    auto mesh = std::make_unique<MeshOnCard>(UnitBox()->Data());
    auto material = std::make_unique<MaterialOnCard>(*Card::Shader("solid"));
    std::vector<utils::Entity> buses, all;
    for (int i = 0; i < Buses; ++i) {
        const utils::Entity bus = entities.create();
        transforms.create(bus, {}, filament::math::mat4f::translation(ToCard(PlaceOf(i, 0))));
        buses.push_back(bus);
        for (int part = 0; part < PartsOfABus; ++part) {
            const utils::Entity entity = entities.create();
            filament::RenderableManager::Builder(1)
                .boundingBox(mesh->WholeBox())
                .material(0, material->instance)
                .geometry(0, filament::RenderableManager::PrimitiveType::TRIANGLES, mesh->vertices,
                    mesh->indices)
                .build(engine, entity);
            transforms.create(entity, transforms.getInstance(bus),
                filament::math::mat4f::translation(ToCard(PlaceOfPart(part))));
            Card::Scene().addEntity(entity);
            all.push_back(entity);
        }
    }
    float shift = 0;
    for (auto _ : state) {
        shift += 0.01f;
        for (int i = 0; i < state.range(0); ++i) {
            transforms.setTransform(transforms.getInstance(buses[i]),
                filament::math::mat4f::translation(ToCard(PlaceOf(i, shift))));
        }
        if (!renderer->beginFrame(target)) continue;
        renderer->render(view);
        renderer->endFrame();
    }
    for (utils::Entity each : all)
        engine.destroy(each);
    material.reset();
    mesh.reset();
    engine.destroyCameraComponent(eye);
    engine.destroy(view);
    engine.destroy(renderer);
    engine.destroy(target);
    Card::Close();
}
BENCHMARK(StraightThrough)
    ->ArgName("driving")
    ->Arg(0)
    ->Arg(10)
    ->Arg(Buses)
    ->Unit(benchmark::kMillisecond);

}  // namespace
