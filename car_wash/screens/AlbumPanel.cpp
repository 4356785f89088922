#include "car_wash/business/CarWashAlbum.h"
#include "car_wash/business/Customer.h"
#include "car_wash/screens/Panels.h"
#include "engine/base/TX.h"

using namespace wash;

WashPanel& AddAlbumPanel(
    Box& screen, const Object& business, const std::vector<std::string>& carNames) {
    constexpr int Kinds = int(Customer::DirtNames.size());
    constexpr float RowHeight = 46, NameWidth = 190, CellWidth = 170;
    const auto& album = *business.Get<CarWashAlbum>();
    const int rows = int(carNames.size());
    WashPanel& panel = AddPanel(screen, "ALBUM", "ic_album",
        {NameWidth + Kinds * CellWidth + 40, 80 + float(rows) * RowHeight + 48});
    for (int row = 0; row < rows; ++row) {
        const std::string& car = carNames[size_t(row)];
        const float y = -float(row) * RowHeight;
        panel.Says(
            T(*panel.body, "",
                {.pos = {24, y - 6}, .size = {NameWidth - 16, 28}, .font = 20, .bold = true}),
            [car] { return TX::T(car); });
        for (int kind = 0; kind < Kinds; ++kind) {
            Box& cell = Plate(*panel.body, {.pos = {NameWidth + 16 + float(kind) * CellWidth, y},
                                               .size = {CellWidth - 8, RowHeight - 8},
                                               .color = Idle,
                                               .corner = 8});
            Text& label = T(cell, "", {.font = 18, .align = Align::Centre});
            label.Owner().Get<Box>()->Fill(4);
            const auto found = [&album, car, kind] { return album.Has(car, kind); };
            panel.Tints(cell, [found] { return found() ? Accent : Idle; });
            panel.Says(label, [found, kind] {
                return found() ? TX::T(Customer::DirtNames[size_t(kind)]) : std::string("?");
            });
        }
    }
    panel.Says(T(*panel.body, "",
                   {.pos = {24, -float(rows) * RowHeight - 6},
                       .size = {NameWidth + Kinds * CellWidth, 28},
                       .font = 18,
                       .color = Sponge}),
        [&album, rows] {
            return TX::F("{0} / {1} collected   -   1 full row = Rp 20.000 bonus", album.Found(),
                rows * Kinds);
        });
    return panel;
}
