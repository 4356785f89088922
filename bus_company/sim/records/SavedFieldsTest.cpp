#include "bus_company/sim/records/CorvaSave.h"

#include <gmock/gmock.h>

namespace {

// The compiler knows all fields of a record. It tells them line by line: how far the line is
// indented, type, name and value.
class FieldNames {
public:
    void operator()(const char*, auto...) {}
    void operator()(const char*, const char* indent, const char*, const char* name, auto...) {
        if (std::string_view(indent) == "  ") names.emplace_back(name);  // further ones lie within
    }
    std::vector<std::string_view> names;
};

template <class Record> class SavedRecord : public testing::Test {};
using SavedRecords = testing::Types<CorvaSave, BusState, StaffState, DayBook, Txn, BranchState,
    LoanState, CompetitorState, EventState, RouteStat, CharterOffer, InteriorSpec, ChassisUnit,
    KaroseriOrder>;
TYPED_TEST_SUITE(SavedRecord, SavedRecords);

// A field that is missing in the list of its JSON_RECORD would be lost with every save.
TYPED_TEST(SavedRecord, ListsAllItsFields) {
    const TypeParam record;
    FieldNames known;
    __builtin_dump_struct(&record, known);

    std::vector<std::string_view> listed;
    for (const JsonField& field : JsonFieldsOf(&record))
        listed.push_back(field.name);
    EXPECT_THAT(listed, testing::UnorderedElementsAreArray(known.names));
}

}  // namespace
