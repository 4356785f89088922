#pragma once

#include "bus_company/shell/Overlay.h"

// Who drives a bus: its three places, and those who are free to take one.
class CrewDialog : public OverlayPart {
public:
    static std::string Arranged(int assignments);  // what the automatic arrangement has done
    void CrewModal(int busUid);
    void CrewPicker(int busUid, CorvaSim::Place place);
};
