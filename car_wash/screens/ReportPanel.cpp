#include "app/localisation/Retold.h"
#include "car_wash/business/BusinessEconomyManager.h"
#include "car_wash/business/CarWashLedger.h"
#include "car_wash/business/CarWashSaveManager.h"
#include "car_wash/business/Money.h"
#include "car_wash/screens/Panels.h"
#include "car_wash/screens/WashSounds.h"
#include "engine/base/Round.h"
#include "engine/base/TX.h"

using namespace wash;

namespace {

using Day = CarWashLedger::Day;
using Period = CarWashLedger::Period;

constexpr float Width = 980;
constexpr int History = 3;  // the tab behind the three periods

// What the player is looking at.
struct Page {
    const CarWashLedger* ledger;
    int tab = 0, back = 0;
    bool history = false;

    int Shown() const { return history ? History : tab; }

    CarWashLedger::Span Span(int more = 0) const {
        return CarWashLedger::Range(Period(tab), back + more);
    }
    Day Sum(int more = 0) const { return ledger->Sum(Span(more)); }
};
using PageRef = std::shared_ptr<Page>;

// TX
constexpr const char *Tabs[] = {"DAILY", "WEEKLY", "MONTHLY", "HISTORY"},
                     *Present[] = {"Today", "This week", "This month"},
                     *Last[] = {"Yesterday", "Last week", "Last month"},
                     *Ago[] = {"{0} days ago", "{0} weeks ago", "{0} months ago"},
                     *Against[] = {"yesterday", "last week", "last month"};

std::string Title(const Page& page) {
    const auto [from, to] = page.Span();
    const std::string year = " " + std::to_string(to.Year());
    if (page.tab == CarWashLedger::ADay) return CarWashLedger::DateLong(from);
    if (page.tab == CarWashLedger::AMonth) return CarWashLedger::Month(from) + year;
    const std::string begin = DayText(from) + (from.Month() == to.Month()
                                                      ? ""
                                                      : " " + CarWashLedger::ShortMonth(from));
    return begin + " - " + DayText(to) + " " + CarWashLedger::ShortMonth(to) + year;
}

std::string Subtitle(const Page& page) {
    if (page.back == 0) return TX::T(Present[page.tab]) + " (" + TX::T("in progress") + ")";
    return page.back == 1 ? TX::T(Last[page.tab]) : TX::F(Ago[page.tab], page.back);
}

void AddTabs(WashPanel& panel, const PageRef& page) {
    for (int tab = 0; tab < std::ssize(Tabs); ++tab) {
        Button& button = Btn(*panel.body, Tabs[tab],
            {.pos = {80 + float(tab) * 134, -20}, .size = {126, 40}, .font = 18},
            [&panel, page, tab] {
                WashSounds::Click();
                page->history = tab == History;
                if (!page->history) page->tab = tab;
                page->back = 0;
                panel.Refresh();
            });
        panel.Tints(button, [page, tab] { return page->Shown() == tab ? Accent : Idle; });
    }
}

void AddPeriod(WashPanel& panel, Box& sheet, const PageRef& page) {
    panel.Says(
        T(sheet, "",
            {.pos = {620, 2}, .size = {284, 26}, .font = 20, .align = Align::Top, .bold = true}),
        [page] { return Title(*page); });
    panel.Says(T(sheet, "",
                   {.pos = {620, -24},
                       .size = {284, 22},
                       .font = 16,
                       .color = Quiet,
                       .align = Align::Top}),
        [page] { return Subtitle(*page); });
    for (const int step : {1, -1}) {
        IconBtn(sheet, "", step > 0 ? "ic_left" : "ic_right",
            {.name = step > 0 ? "Btn_Back" : "Btn_On",
                .pos = {step > 0 ? 598.0f : 936.0f, -20},
                .size = {38, 38},
                .color = Card},
            [&panel, page, step] {
                WashSounds::Click();
                page->back = std::max(page->back + step, 0);
                panel.Refresh();
            });
    }
}

struct Tile {
    const char* english;
    int64_t (*value)(const Day& day);
    bool money, riseIsGood;
};
// TX
constexpr Tile Tiles[] = {
    {"Income", [](const Day& day) { return day.Income(); }, true, true},
    {"Expenses", [](const Day& day) { return day.Expense(); }, true, false},
    {"Profit", [](const Day& day) { return day.Profit(); }, true, true},
    {"Cars", [](const Day& day) { return int64_t(day.cars); }, false, true},
};

std::string Change(const Page& page, int64_t now, int64_t before) {
    // In the middle of a sentence, but "Yesterday" also stands alone, and has the same translation.
    const std::string word = TX::T(Against[page.tab]);
    const std::string against = Lower(FirstChars(word, 1)) + SkipChars(word, 1);
    if (before == 0) return now == 0 ? "-" : TX::F("new ({0}: 0)", against);
    const double percent = double(now - before) * 100 / double(std::abs(before));
    return percent >= 0 ? TX::F("up {0}% vs {1}", HalfEven(percent), against)
                        : TX::F("down {0}% vs {1}", HalfEven(-percent), against);
}

void AddTile(WashPanel& panel, Box& sheet, const PageRef& page, int i) {
    const Tile& tile = Tiles[i];
    Box& card = Plate(sheet, {.pos = {16 + float(i) * 238, -58}, .size = {230, 92}, .color = Card});
    T(card, tile.english, {.pos = {14, -8}, .size = {200, 22}, .font = 16, .color = Quiet});
    Text& value = T(card, "", {.pos = {14, -28}, .size = {204, 34}, .font = 26, .bold = true});
    panel.Says(value, [page, &tile] {
        const int64_t amount = tile.value(page->Sum());
        return tile.money ? Rp(amount) : Dotted(amount);
    });
    if (tile.english == std::string_view("Profit"))
        panel.Tints(value, [page] { return page->Sum().Profit() < 0 ? Bad : Good; });
    Text& change = T(card, "", {.pos = {14, -64}, .size = {204, 22}, .font = 16});
    panel.Says(change,
        [page, &tile] { return Change(*page, tile.value(page->Sum()), tile.value(page->Sum(1))); });
    panel.Tints(change, [page, &tile] {
        const int64_t now = tile.value(page->Sum()), before = tile.value(page->Sum(1));
        if (before == 0 || now == before) return Quiet;
        return (now >= before) == tile.riseIsGood ? Good : Bad;
    });
}

std::string Rating(const Day& day) {
    if (day.cars == 0) return "-";
    return NumberText(day.ratingSum / float(day.cars) * 5, "0.0") + " / 5";
}

void AddLines(WashPanel& panel, Box& sheet, const PageRef& page) {
    struct Line {
        const char* english;
        std::string (*value)(const Day& day);
        Colour colour = Foam;
    };
    // TX
    static constexpr Line Lines[] = {
        {"Wash income", [](const Day& day) { return Rp(day.booked[CarWashLedger::Wash]); }},
        {"Facilities & memberships",
            [](const Day& day) { return Rp(day.booked[CarWashLedger::Extra]); }},
        {"Ad bonuses", [](const Day& day) { return Rp(day.booked[CarWashLedger::Ads]); }},
        {"Bills, tax & security",
            [](const Day& day) { return Rp(-day.booked[CarWashLedger::Bills]); }, Bad},
        {"Promotion costs",
            [](const Day& day) { return Rp(-day.booked[CarWashLedger::Marketing]); }, Bad},
        {"Investments (machines, assets, upgrades)",
            [](const Day& day) { return Rp(day.booked[CarWashLedger::Invest]); }},
        {"VIP customers", [](const Day& day) { return Dotted(day.vip); }},
        {"Average rating", Rating},
    };
    Box& card = Plate(sheet, {.pos = {16, -160}, .size = {468, 298}, .color = Card});
    for (int i = 0; i < std::ssize(Lines); ++i) {
        const Line& line = Lines[i];
        const float y = -12 - 35.0f * float(i);
        T(card, line.english, {.pos = {16, y}, .size = {290, 26}, .font = 18, .color = Quiet});
        panel.Says(T(card, "",
                       {.pos = {306, y},
                           .size = {146, 26},
                           .font = 18,
                           .color = line.colour,
                           .align = Align::TopRight,
                           .bold = true}),
            [page, &line] { return line.value(page->Sum()); });
    }
}

std::string BarLabel(const Page& page, int more) {
    const Date from = page.Span(more).from;
    if (page.tab == CarWashLedger::ADay) return CarWashLedger::ShortDay(from) + " " + DayText(from);
    if (page.tab == CarWashLedger::AMonth) return CarWashLedger::ShortMonth(from);
    return std::to_string(from.Day()) + "/" + std::to_string(from.Month());
}

// Profit over the last periods; the rightmost is the one above.
void AddBars(WashPanel& panel, Box& sheet, const PageRef& page) {
    constexpr int Bars = 7;
    constexpr float Highest = 190, Apart = 64, Ground = -256;
    static constexpr Colour Earlier = Hex(0x3F73B3);
    Box& card = Plate(sheet, {.pos = {494, -160}, .size = {470, 298}, .color = Card});
    for (int i = 0; i < Bars; ++i) {
        const int more = Bars - 1 - i;
        const float x = 16 + float(i) * Apart;
        Box& bar = card.Add({.name = "Bar",
            .pivot = float2(0.5f, 0),
            .pos = {x + 28, Ground},
            .size = {38, 4},
            .color = Earlier,
            .corner = 4});
        Text& value = T(
            card, "", {.pos = {x, Ground}, .size = {56, 20}, .font = 16, .align = Align::Top});
        panel.Show([page, more, &bar, &value] {
            int64_t most = 1;
            for (int each = 0; each < Bars; ++each)
                most = std::max(most, std::abs(page->Sum(each).Profit()));
            const int64_t profit = page->Sum(more).Profit();
            const float height = std::max(
                4.0f, Highest * float(double(std::abs(profit)) / double(most)));
            bar.SetSize({38, height});
            bar.Get<Graphic>()->SetColor(profit < 0 ? Bad : more == 0 ? Accent : Earlier);
            value.Set(profit == 0 ? "" : CarWashLedger::Short(profit));
            Box& box = *value.Owner().Get<Box>();
            box.SetPos({box.Pos().x, Ground + height + 20});
        });
        panel.Says(T(card, "",
                       {.pos = {x, Ground - 6},
                           .size = {56, 22},
                           .font = 16,
                           .color = Quiet,
                           .align = Align::Top}),
            [page, more] { return BarLabel(*page, more); });
    }
}

// By the number in the record, from 1 on: something is done, look here, money, people.
constexpr const char* NewsIcons[] = {"ic_check", "ic_bolt", "ic_coin", "ic_queue"};

// "14:05|VIP Kijara|FOAM - Mud|61000" and "14:05|2|New album entry: ..."
void AddHistory(WashPanel& panel, Box& sheet, const Object& business) {
    constexpr int Rows = 11;
    constexpr float Height = 32;
    const auto& save = *business.Get<CarWashSaveManager>();
    const auto& economy = *business.Get<BusinessEconomyManager>();
    const auto& ledger = *business.Get<CarWashLedger>();
    panel.Says(T(sheet, "",
                   {.pos = {560, -8},
                       .size = {404, 26},
                       .font = 18,
                       .color = Sponge,
                       .align = Align::TopRight}),
        [&economy, &ledger] {
            const Day total = ledger.Total();
            return TX::F("In all: Rp {0}   -   {1} cars", Dotted(economy.TotalRevenue()),
                       Dotted(economy.CarsWashed())) +
                   (total.cars == 0 ? "" : "   -   " + Rating(total));
        });
    Box& washes = Plate(sheet, {.pos = {16, -58}, .size = {468, 400}, .color = Card});
    Box& news = Plate(sheet, {.pos = {494, -58}, .size = {470, 400}, .color = Card});
    const TextStyle title{.pos = {14, -8}, .size = {400, 26}, .font = 19, .bold = true};
    T(washes, "Last washes", title);
    T(news, "News", title);
    const auto part = [](const std::vector<std::string>& lines, int row, size_t i) {
        if (row >= std::ssize(lines)) return std::string();
        const std::vector<std::string> parts = Split(lines[size_t(row)], '|');
        return i < parts.size() ? parts[i] : "";
    };
    for (int row = 0; row < Rows; ++row) {
        const float y = -40 - Height * float(row);
        const auto cell = [&](Box& card, float x, float width, Colour colour, Align align,
                              std::function<std::string()> words) {
            panel.Says(T(card, "",
                           {.pos = {x, y},
                               .size = {width, 26},
                               .font = 17,
                               .color = colour,
                               .align = align,
                               .bestFitFrom = 12}),
                std::move(words));
        };
        const auto wash = [&save, part, row](size_t i) { return part(save.Data->history, row, i); };
        const auto event = [&save, part, row](
                               size_t i) { return part(save.Data->activity, row, i); };
        cell(washes, 14, 48, Quiet, Align::TopLeft, [wash] { return wash(0); });
        cell(washes, 64, 114, Foam, Align::TopLeft, [wash] {
            const std::string car = wash(1), vip = car.starts_with("VIP ") ? "VIP " : "";
            return vip + Retold(car.substr(vip.size()));
        });
        cell(washes, 186, 186, Quiet, Align::TopLeft, [wash] { return Retold(wash(2)); });
        cell(washes, 376, 78, Good, Align::TopRight, [wash] {
            const std::string amount = wash(3);
            return amount.empty() ? "" : Rp(ReadNumber<int64_t>(amount).value_or(0));
        });
        cell(news, 14, 48, Quiet, Align::TopLeft, [event] { return event(0); });
        Image& icon = Icon(news, NewsIcons[0], {74, y - 12}, 20, Sponge);
        panel.Show([&icon, event] {
            const auto number = size_t(ReadNumber<int>(event(1)).value_or(0));
            icon.drawn = number > 0 && number <= std::size(NewsIcons);
            if (icon.drawn)
                icon.SetSprite({Texture::Packaged(std::string("Wash/") + NewsIcons[number - 1])});
        });
        cell(news, 92, 364, Foam, Align::TopLeft, [event] { return Retold(event(2)); });
    }
}

}  // namespace

WashPanel& AddReportPanel(Box& screen, const Object& business) {
    const auto& ledger = *business.Get<CarWashLedger>();
    const auto page = std::make_shared<Page>(Page{&ledger});
    WashPanel& panel = AddPanel(screen, "REPORT", "ic_chart", {Width, 80 + 474});
    panel.onOpen = [page] { *page = {page->ledger}; };
    AddTabs(panel, page);

    Box &periods = panel.body->Add({.name = "Periods"}),
        &history = panel.body->Add({.name = "History"});
    for (Box* sheet : {&periods, &history})
        sheet->Fill();
    AddPeriod(panel, periods, page);
    for (int i = 0; i < std::ssize(Tiles); ++i)
        AddTile(panel, periods, page, i);
    AddLines(panel, periods, page);
    AddBars(panel, periods, page);
    AddHistory(panel, history, business);
    panel.ShowsIf(periods, [page] { return !page->history; });
    panel.ShowsIf(history, [page] { return page->history; });
    return panel;
}
