#include "content/car_wash/AutoWash.h"

#include "car_wash/business/Premises.h"
#include "content/car_wash/Machines.h"
#include "content/car_wash/Pieces.h"
#include "content/car_wash/Work.h"
#include "content/car_wash/by_hand/HandsOnBay.h"
#include "content/grounds/Country.h"
#include "content/grounds/Greenery.h"
#include "content/people/People.h"
#include "content/traffic/Cars.h"

std::vector<Asset> AutoWashAssets() {
    std::vector<Asset> assets = WashPieceAssets();
    for (std::vector<Asset> more : {CountryAssets(), PlantAssets(), PeopleAssets(), TrafficAssets(),
             HandsOnBayAssets(), RolloverSounds(), WashMusicAssets()})
        std::ranges::move(more, std::back_inserter(assets));
    for (const char* sky : {"day", "night"})
        assets.push_back(SkyAsset(sky));
    for (const char* sound : {"Sounds/Click", "Sounds/Confirm", "Sounds/EarnMoney"})
        assets.push_back(SoundAsset(sound));
    assets.push_back(Material::Grain());
    return assets;
}

void BuildAutoWash(Scene& scene) {
    Object& business = AddBusiness(scene, Premises::Bays);
    const PlacedWash wash = PlaceWash(scene, business);
    AddPeople(scene, wash);
    AddWashWork(scene, business, wash);
}

void BuildWashOffice(Scene& scene) {
    Object& business = AddBusiness(scene, Premises::Office);
    const PlacedWash wash = PlaceWash(scene, business);
    AddPeople(scene, wash);
    AddWashOffice(scene, business, wash);
}
