/*
 * Measures how fast a company is written as JSON and read back. JSON_RECORD lists the fields of
 * the three structs, and both benchmarks take their sample from Grown, so they work on the same
 * text.
 */
#include "engine/base/Json.h"
#include "engine/base/Records.h"

#include <benchmark/benchmark.h>

#include <deque>

namespace {

struct Entry {
    int id = 0, day = 0;
    double minute = 0;
    std::string kind;
    int64_t amount = 0, cash = 0;
    std::string source;
};
JSON_RECORD(Entry, id, day, minute, kind, amount, cash, source)

struct Bus {
    int uid = 0;
    std::string model, plate, route;
    int64_t price = 0;
    float condition = 80, kilometres = 0;
    double readyAt = 0;
    bool daily = true;
};
JSON_RECORD(Bus, uid, model, plate, route, price, condition, kilometres, readyAt, daily)

struct Company {
    Records<Bus> buses;
    std::deque<Entry> ledger;
    std::deque<std::string> keys;
};
JSON_RECORD(Company, buses, ledger, keys)

// About 0.9 MB, like the save of a company with a hundred buses.
Company Grown() {
    Company company;
    for (int i = 0; i < 100; i++) {
        // Values with fractions give longer numbers than round ones, which costs time in both
        // directions. `daily` is left out and keeps its default.
        company.buses.Add({i, "exec", "L 7" + std::to_string(i) + " UV", "sby-mlg", 1'250'000'000,
            71.37f + i, 120'034.5f * i, 123'456.789 + i});
    }
    for (int i = 0; i < 6500; i++) {
        // Twenty entries share a day, so 6500 of them cover days 0 to 324.
        company.ledger.push_back(
            {i, i / 20, 1440.123456 * i, "ticket", 4'350'000 + i, 4'350'000, "leg:12:3456"});
    }
    for (int i = 0; i < 3000; i++)
        company.keys.push_back("leg:" + std::to_string(i) + ":123456:out");
    return company;
}

void WriteSave(benchmark::State& state) {
    // Built before the loop, so its cost is not measured.
    const Company company = Grown();
    size_t bytes = 0;
    for (auto _ : state)
        bytes += ToJson(company).size();
    state.SetBytesProcessed(int64_t(bytes));
}
BENCHMARK(WriteSave)->Unit(benchmark::kMillisecond);

void ReadSave(benchmark::State& state) {
    const std::string text = ToJson(Grown());
    for (auto _ : state) {
        // A new company for each pass, so none reuses the memory of the one before; making and
        // destroying it is part of the time.
        Company company;
        benchmark::DoNotOptimize(FromJson(text, company));
    }
    state.SetBytesProcessed(int64_t(state.iterations() * text.size()));
    state.SetLabel(std::to_string(text.size()) + " bytes");
}
BENCHMARK(ReadSave)->Unit(benchmark::kMillisecond);

}  // namespace
