/*
 * Looks at the displayed bus about five times a second and plays its horn tune when trumpets
 * appear on a bus that had none at the last look.
 */
#include "bus_company/garage/showroom/HornPreview.h"

#include "bus_company/bodywork/CorvaTelolet.h"
#include "engine/base/Clock.h"
#include "engine/sound/SoundSource.h"

void HornPreview::OnFrame(float) {
    constexpr double Seconds = 0.2;
    if (Clock::RealTime() < nextLook) return;
    nextLook = Clock::RealTime() + Seconds;

    const auto* garage = FindOne<CorvaGarasi>();
    Object* shown = garage ? garage->Shown() : nullptr;
    if (!shown || !garage->Bus()) return;
    // Stored before the returns below, so a tune skipped because another is still playing is not
    // made up for at the next look.
    const bool before = std::exchange(trumpets, CorvaTelolet::DunmarVisible(*shown));
    // Another bus may have had them all along.
    if (std::exchange(bus, shown) != shown || before || !trumpets) return;
    if (Clock::RealTime() < tuneEnds) return;

    const Ref<Sound> tune = Sound::Packaged(CorvaTelolet::ClipFor(garage->Bus()->uid));
    if (!tune) return;
    auto& source = Owner().GetOrAdd<SoundSource>();
    source.group = "Effects";
    source.PlayOnce(tune, 0.9f);
    tuneEnds = Clock::RealTime() + tune->Length();
}
