/*
 * Holds the money records that are written as JSON: single journal entries and the totals of a
 * day. Profit, cash flow and occupancy are worked out from the totals at every call and never
 * stored, so they can't disagree with the fields.
 */
#pragma once

#include "bus_company/sim/records/Rupiah.h"
#include "engine/base/Json.h"

#include <limits>
#include <string>

// One entry of the cash journal.
struct Txn {
    int id = 0;
    int day = 0;
    double minute = 0;
    std::string cat;
    Rupiah amount = 0;  // what the day book records
    Rupiah cash = 0;    // what it did to the cash
    std::string src;
};
JSON_RECORD(Txn, id, day, minute, cat, amount, cash, src)

// The totals of one game day.
struct DayBook {
    // Marks a balance that nobody has noted yet. 0 would not do, as it can be a real balance.
    static constexpr Rupiah Unset = std::numeric_limits<Rupiah>::min();

    int day = 0;
    Rupiah ticket = 0;
    Rupiah charter = 0;
    Rupiah other = 0;
    Rupiah fuel = 0;
    Rupiah toll = 0;
    Rupiah salary = 0;
    Rupiah crew = 0;
    Rupiah maintenance = 0;
    Rupiah tax = 0;
    Rupiah office = 0;
    Rupiah interest = 0;
    Rupiah emergency = 0;
    Rupiah depreciation = 0;
    Rupiah capex = 0;
    Rupiah assetSale = 0;
    Rupiah loanIn = 0;
    Rupiah loanPrincipal = 0;
    int pax = 0;
    int trips = 0;
    Rupiah subsidy = 0;
    Rupiah adIncome = 0;  // also part of other
    int paxWanted = 0;
    int paxLost = 0;
    int seats = 0;
    Rupiah cashStart = Unset;
    Rupiah cashEnd = Unset;

    // adIncome must not be added here: it is already within other and would count twice.
    Rupiah Revenue() const { return ticket + charter + other; }
    Rupiah DirectCost() const { return fuel + toll + crew; }
    Rupiah FixedCost() const { return salary + office; }
    // Takes off emergency but not depreciation; OperatingProfit does the reverse. With revenue
    // 100, direct and fixed cost 60, maintenance 5, emergency 10 and depreciation 8 this gives 25,
    // OperatingProfit 27.
    Rupiah OperatingResult() const {
        return Revenue() - DirectCost() - FixedCost() - maintenance - emergency;
    }
    Rupiah OpEx() const { return DirectCost() + FixedCost() + maintenance + depreciation; }
    Rupiah OperatingProfit() const { return Revenue() - OpEx(); }
    Rupiah NetProfit() const { return OperatingProfit() - tax - interest - emergency; }
    Rupiah CashIn() const { return Revenue() + assetSale + loanIn; }
    // Depreciation is left out, as it moves no cash.
    Rupiah RunningCosts() const {
        return DirectCost() + FixedCost() + maintenance + tax + interest + emergency;
    }
    Rupiah CashOut() const { return RunningCosts() + capex + loanPrincipal; }
    // A day without seats gives 0 instead of a division by zero.
    float Occupancy() const { return seats > 0 ? float(pax) / float(seats) : 0; }

    // Adds another day's money and counts; day, cashStart and cashEnd stay.
    void Add(const DayBook& more);
};
JSON_RECORD(DayBook, day, ticket, charter, other, fuel, toll, salary, crew, maintenance, tax,
    office, interest, emergency, depreciation, capex, assetSale, loanIn, loanPrincipal, pax, trips,
    subsidy, adIncome, paxWanted, paxLost, seats, cashStart, cashEnd)
