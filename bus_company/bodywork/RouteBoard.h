#pragma once

#include "bus_company/bodywork/BusLettering.h"
#include "bus_company/sim/records/BusState.h"

class CorvaSim;

// The yellow board in a bus's windscreen, which says where it goes.
class RouteBoard : public Component {
public:
    BusLettering::Place place;    // comes with the body
    Ref<MeshRenderer> shownWith;  // the near body; from afar nobody could read it

    void Show(const BusState& bus);  // in each frame; follows its schedule within a second
    void Write(const std::string& words);  // none: the bus has no board

    static std::string TextFor(const CorvaSim& sim, const BusState& bus);

private:
    void Make();

    Ref<Object> board;
    Ref<WorldText> text;
    double nextLook = 0;
};
