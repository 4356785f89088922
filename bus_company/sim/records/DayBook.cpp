/*
 * Adds one day book to another through two lists of member pointers, one for money and one for
 * counts. A field missing from both keeps its old value without any error.
 */
#include "bus_company/sim/records/DayBook.h"

void DayBook::Add(const DayBook& more) {
    for (Rupiah DayBook::*line : {&DayBook::ticket, &DayBook::charter, &DayBook::other,
             &DayBook::fuel, &DayBook::toll, &DayBook::salary, &DayBook::crew,
             &DayBook::maintenance, &DayBook::tax, &DayBook::office, &DayBook::interest,
             &DayBook::emergency, &DayBook::depreciation, &DayBook::capex, &DayBook::assetSale,
             &DayBook::loanIn, &DayBook::loanPrincipal, &DayBook::subsidy, &DayBook::adIncome}) {
        this->*line += more.*line;
    }
    for (int DayBook::*count :
        {&DayBook::pax, &DayBook::trips, &DayBook::paxWanted, &DayBook::paxLost, &DayBook::seats}) {
        this->*count += more.*count;
    }
}
