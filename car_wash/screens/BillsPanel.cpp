#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/CarWashBills.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/Money.h"
#include "car_wash/screens/Panels.h"
#include "engine/base/TX.h"

using namespace wash;

namespace {

constexpr float Width = 960, RowHeight = 56, Step = 60;

// "day" alone would be translated as the opposite of night.
std::string ForEachPeriod(int amount, const CarWashBill& bill) {
    if (bill.days > 1) return Rp(amount) + " / " + TX::F("{0} days", bill.days);
    return TX::F("Rp {0} / day", Dotted(amount));
}

void AddRow(WashPanel& panel, const Object& business, int i) {
    constexpr float LastMinute = 60;
    const CarWashBill& bill = CarWashBills::bills[size_t(i)];
    const auto& economy = *business.Get<BusinessEconomyManager>();
    auto& bills = *business.Get<CarWashBills>();

    Box& row = Plate(*panel.body, {.name = bill.id,
                                      .pos = {16, -float(i) * Step},
                                      .size = {Width - 32, RowHeight},
                                      .color = Card});
    Icon(row, bill.icon, {32, -RowHeight / 2}, 32);
    T(row, bill.title, {.pos = {62, -5}, .size = {280, 25}, .font = 19, .bold = true});
    panel.Says(T(row, "", {.pos = {62, -30}, .size = {300, 22}, .font = 16, .color = Quiet}),
        [&bills, &bill, i] {
            if (bills.Overdue(i)) return TX::T(bill.effect);
            return bills.Billed(i) ? TX::T("Pay before the due date") : TX::T("Nothing to pay");
        });
    Text& amount = T(row, "", {.pos = {370, -5}, .size = {190, 25}, .font = 19, .bold = true});
    panel.Says(amount, [&bills, &bill, i] {
        return bills.Billed(i) ? Rp(bills.Owed(i)) : ForEachPeriod(bills.Amount(i), bill);
    });
    panel.Tints(amount, [&bills, i] { return bills.Billed(i) ? Foam : Quiet; });
    Text& due = T(row, "", {.pos = {370, -30}, .size = {250, 22}, .font = 16});
    panel.Says(due, [&bills, i] { return bills.DueText(i); });
    panel.Tints(due, [&bills, i] {
        if (!bills.Billed(i)) return Good;
        return bills.Due(i) < LastMinute ? Bad : Warn;
    });

    const auto button = [&](const char* english, float x, std::function<void()> action) -> Button& {
        Button& added = Btn(row, english,
            {.pos = {x, -RowHeight / 2}, .size = {132, 40}, .font = 18}, std::move(action));
        added.once = true;
        return added;
    };
    panel.Tints(button("PAY", 712, [&bills, i] { bills.Pay(i); }), [&bills, &economy, i] {
        return bills.Billed(i) && economy.Cash() >= bills.Owed(i) ? Accent : Idle;
    });
    Button& half = button("50% OFF", 852, [&bills, i] { bills.WatchDiscount(i); });
    panel.Says(LabelOf(half), [&bills, i] {
        if (!bills.Billed(i)) return std::string("-");
        return bills.DiscountUsed(i) ? TX::T("USED") : TX::T("50% OFF");
    });
    panel.Tints(
        half, [&bills, i] { return AdvertColour(bills.Billed(i) && !bills.DiscountUsed(i)); });
}

}  // namespace

WashPanel& AddBillsPanel(Box& screen, const Object& business) {
    constexpr int Count = int(CarWashBills::bills.size());
    WashPanel& panel = AddPanel(screen, "BILLS", "ic_bill", {Width, 80 + Count * Step + 66});
    for (int i = 0; i < Count; ++i)
        AddRow(panel, business, i);

    auto& bills = *business.Get<CarWashBills>();
    const auto& save = *business.Get<CarWashSaveManager>();
    const float y = -Count * Step - 6;
    panel.Says(T(*panel.body, "",
                   {.pos = {20, y - 8}, .size = {640, 32}, .font = 20, .align = Align::Left}),
        [&bills, &save] {
            return TX::F("Total due: Rp {0}     Paid so far: Rp {1}", Dotted(bills.TotalOwed()),
                Dotted(save.Data->billsPaidTotal));
        });
    Button& all = Btn(*panel.body, "PAY ALL",
        {.pos = {Width - 156, y - 24},
            .size = {280, 46},
            .font = 21,
            .color = Sponge,
            .textColor = Ink},
        [&bills] { bills.PayAll(); });
    all.once = true;
    panel.ShowsIf(all, [&bills] { return bills.BilledCount() > 0; });
    return panel;
}
