#include "content/delivery/Extreme.h"

#include "content/delivery/Delivery.h"
#include "content/town/Plan.h"

void BuildExtreme(Scene& scene) {
    Regions::Now = Region::Mountains;
    BuildDelivery(scene);
}

std::vector<Asset> ExtremeAssets() {
    Regions::Now = Region::Mountains;
    return DeliveryAssets();
}
