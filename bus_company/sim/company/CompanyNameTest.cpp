#include "bus_company/sim/CorvaSim.h"

#include <gtest/gtest.h>

TEST(CompanyName, LeavesThePrefixOffTheBuses) {
    struct Case {
        const char* company;
        const char* trade;
    };
    const Case cases[] = {
        {"PO Jaya", "Jaya"},
        {"  p.o. jaya abadi ", "jaya abadi"},
        {"P. O.Jaya", "Jaya"},
        {"PO PO Jaya", "PO Jaya"},
        {"PORTAL TRANS", "PORTAL TRANS"},
        {"Sumber PO", "Sumber PO"},
        {"PO. ", "PO."},
        {"", ""},
    };
    for (const Case& c : cases)
        EXPECT_EQ(CorvaSim::TradeName(c.company), c.trade) << c.company;
}
