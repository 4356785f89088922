/*
 * A base for tests that show screens in each language, on three windows and in two letter sizes,
 * and collect the texts that do not fit. A test hands InAllLanguagesAndSizes a function that
 * builds its screen and calls Look, which adds the faults to one set. The check comes after the
 * last round, so a single run lists all of them.
 */
#pragma once

#include "app/fit/TalvikScreenFit.h"
#include "app/localisation/Localization.h"
#include "bus_company/look/CorvaFont.h"
#include "bus_company/sim/CorvaData.h"
#include "engine/base/Resources.h"
#include "engine/base/TX.h"
#include "engine/canvas/TextFaults.h"
#include "engine/device/Device.h"

#include <gmock/gmock.h>

#include <set>

// Finds the texts that are longer than their places. The game's own names are in them.
class TestRoom {
protected:
    TestRoom() {
        TX::SetLookUp(Localization::T);
        Resources::PutBack();
        CorvaData::Forget();
        TalvikScreenFit::Boot();
    }

    void Look() {
        World::Step();
        // The width alone names the window, which is enough while no two of the windows tried are
        // equally wide.
        for (const std::string& text : TextFaults())
            cut.insert(Localization::Name(Localization::Current()) + ", " +
                       std::to_string(Device::Now().screen.x) + ", " +
                       CorvaFont::Names[CorvaFont::Index()] + ": " + text);
    }

    // On a usual window, a long one and a narrow one.
    void InAllLanguagesAndSizes(const std::function<void()>& look) {
        for (const int2 window : {int2(1280, 720), int2(2340, 1080), int2(1024, 768)}) {
            Device::Now().screen = window;
            Device::Now().safeArea = {0, 0, window};
            World::Step();
            for (int language = 0; language < Localization::Count; ++language) {
                Localization::Set(language);
                for (int size : {1, 3}) {
                    CorvaFont::Set(size);
                    look();
                }
            }
        }
        EXPECT_THAT(cut, testing::IsEmpty());
    }

private:
    std::set<std::string> cut;
};
