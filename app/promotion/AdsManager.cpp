#include "app/promotion/AdsManager.h"

#include "engine/base/Resources.h"
#include "engine/drawing/Material.h"
#include "engine/objects/World.h"
#include "engine/web/Web.h"

namespace {

bool isInitialized = false;
const Subscription clears = World::OnClear().Listen([] { isInitialized = false; });

}  // namespace

void AdsManager::OnStart() {
    if (!std::exchange(isInitialized, true)) Start(LoadBillboard());
}

Routine AdsManager::LoadBillboard() {
    const Ref<Material> ads = Material::Shared("sign", "ads");
    ads->Set("_BaseMap", Texture::Packaged("ads"));
    WebAnswer answer = co_await Web::GetPicture(Resources::Setting("Billboard"));
    if (answer.ok)
        ads->Set("_BaseMap", Texture::Make(std::move(answer.picture), {.mipmaps = true}));
}
