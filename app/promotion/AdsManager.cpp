/*
 * Gives the shared billboard materials their pictures, first from the package and then one from
 * the web. Boards that use a material from Poster change with it, without being told.
 */
#include "app/promotion/AdsManager.h"

#include "engine/base/Resources.h"
#include "engine/objects/World.h"
#include "engine/web/Web.h"

namespace {

bool isInitialized = false;
// Once the world is cleared, the next AdsManager has to load anew.
const Subscription clears = World::OnClear().Listen([] { isInitialized = false; });

}  // namespace

Ref<Material> AdsManager::Poster(size_t number) {
    // Number 0 is "ads", number 1 is "ads 2".
    return Material::Shared("sign", number == 0 ? "ads" : "ads " + std::to_string(number + 1));
}

void AdsManager::LightPosters(float lamp) {
    constexpr size_t Most = 2;  // each mode shows the two others
    for (size_t i = 0; i < Most; ++i)
        Poster(i)->Set("_Lamp", lamp);
}

void AdsManager::OnStart() {
    // The first one to start does the work for all others.
    if (!std::exchange(isInitialized, true)) Start(LoadBillboard());
}

Routine AdsManager::LoadBillboard() {
    for (size_t i = 0; i < pictures.size(); ++i)
        Poster(i)->Set("_BaseMap", Texture::Packaged(pictures[i]));
    WebAnswer answer = co_await Web::GetPicture(Resources::Setting("Billboard"));
    // Without an answer the packaged pictures stay.
    if (!answer.ok) co_return;
    const Ref<Texture> picture = Texture::Make(std::move(answer.picture), {.mipmaps = true});
    for (size_t i = 0; i < pictures.size(); ++i)
        Poster(i)->Set("_BaseMap", picture);
}
