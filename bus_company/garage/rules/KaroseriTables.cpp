/*
 * Holds the goods and the makers that the rules of the trade look up: chassis, seat layouts,
 * coachbuilders and the choices for the interior. Each table is built at its first call and then
 * stays for the rest of the program, so references and pointers to its rows remain valid. Ids link
 * the rows to the rules, and in several tables the order of the rows has a meaning too. The shares
 * of the stages add up to 1, and StageOf walks them in this order, so a new stage must take its
 * share from the others.
 */
#include "bus_company/garage/rules/CorvaKaroseri.h"

// TX
const std::array<CorvaKaroseri::Stage, 7> CorvaKaroseri::Stages{{
    {"Chassis preparation", 0.06f},
    {"Frame building", 0.24f},
    {"Panel and plating", 0.14f},
    {"Putty and painting", 0.2f},
    {"Interior, seats and wiring", 0.2f},
    {"Leak test and PDI", 0.1f},
    {"Type approval papers (SKLB, SRUT)", 0.06f},
}};

// TX
const std::vector<ChassisDef>& CorvaKaroseri::Chassis() {
    // The rules read some of these fields, while others are just told. Axles must equal those of
    // the body, so the first three rows bear the two-axle bodies and the last three the others.
    // Premium allows a super high deck, which among two axles leaves Sasis_03. The suspension is
    // compared word for word: if "Leaf spring" were spelt differently here alone, VIP and sleeper
    // seats would be let onto that chassis. The extra days go into both kinds of build time. A
    // field that is left out takes its default from ChassisDef, and the fields must keep the order
    // of their declaration.
    static const std::vector<ChassisDef> table{
        {
            .id = "Sasis_01_Medium_PerDaun",
            .name = "Medium Chassis Leaf Spring",
            .suspension = "Leaf spring",
            .engine = "7.7 L inline-6",
            .note = "Cheap and tough, popular for economy buses",
            .axles = 2,
            .hp = 260,
            .torque = 745,
            .price = 950'000'000,
            .kmPerL = 3.7f,
            .comfortMod = -0.05f,
            .serviceMul = 0.9f,
            .rpmPower = "2,500",
            .rpmTorque = "1,500",
            .gearbox = "6-speed manual",
            .emission = "Euro 4",
            .tyres = "11R22.5, 6 tyres",
            .brakes = "Full air drum, exhaust brake",
            .retarder = "None",
            .frontSusp = "Leaf spring + shock absorber",
            .rearSusp = "Leaf spring + shock absorber",
            .bestFor = "Economy buses on short and medium routes with a tight budget",
            .pros = "Lowest price, simple and cheap to repair, parts easy to find in every town",
            .cons = "Harsh ride, no VIP, Super Executive or Sleeper layouts, less stable at high "
                    "speed",
            .wheelbase = 6000,
            .gvw = 15100,
            .tank = 200,
        },
        {
            .id = "Sasis_02_Medium_Udara",
            .name = "Medium Chassis Air Suspension",
            .suspension = "Air",
            .engine = "7.7 L inline-6",
            .note = "Softer ride for patas and business class",
            .axles = 2,
            .hp = 280,
            .torque = 824,
            .price = 1'132'500'000,
            .kmPerL = 3.6f,
            .serviceMul = 0.95f,
            .rpmPower = "2,500",
            .rpmTorque = "1,500",
            .gearbox = "6-speed manual",
            .emission = "Euro 4",
            .tyres = "11R22.5, 6 tyres",
            .brakes = "Full air drum, exhaust brake, ABS",
            .retarder = "None",
            .frontSusp = "Air, 2 bellows",
            .rearSusp = "Air, 4 bellows",
            .bestFor = "Patas, business and executive buses on medium routes",
            .pros = "Comfortable ride at a fair price, lowest fuel use among air chassis",
            .cons = "Engine works hard on long hilly routes with a full load",
            .wheelbase = 6000,
            .gvw = 16000,
            .tank = 300,
        },
        {
            .id = "Sasis_03_Premium_Udara",
            .name = "Premium Chassis 2 Axles",
            .suspension = "Air (electronic)",
            .engine = "6.4 L inline-6",
            .note = "Smooth and quiet, for executive and sleeper buses",
            .axles = 2,
            .hp = 260,
            .torque = 1000,
            .price = 1'250'000'000,
            .kmPerL = 3.5f,
            .comfortMod = 0.03f,
            .serviceMul = 1.05f,
            .premium = true,
            .extraDays = 1,
            .rpmPower = "2,200",
            .rpmTorque = "1,200",
            .gearbox = "6-speed manual, synchromesh",
            .emission = "Euro 4",
            .tyres = "295/80R22.5, 6 tyres",
            .brakes = "Air disc front, drum rear, ABS, exhaust brake",
            .retarder = "Electromagnetic",
            .frontSusp = "Electronic air (ECAS), kneeling",
            .rearSusp = "Electronic air (ECAS), 4 bellows",
            .bestFor = "Executive and sleeper buses on long routes",
            .pros = "High torque at low rpm, smooth and quiet, the retarder spares the brakes",
            .cons = "Service costs more than medium chassis, one extra day at the coachbuilder",
            .wheelbase = 6000,
            .gvw = 16000,
            .tank = 300,
        },
        {
            .id = "Sasis_04_Tronton_A",
            .name = "Tronton Chassis A (3 axles)",
            .suspension = "Air, steering tag axle",
            .engine = "10.8 L inline-6",
            .note = "Long-distance premium, very stable",
            .axles = 3,
            .hp = 430,
            .torque = 2050,
            .price = 1'850'000'000,
            .kmPerL = 3.1f,
            .comfortMod = 0.06f,
            .serviceMul = 1.15f,
            .premium = true,
            .extraDays = 1,
            .rpmPower = "1,900",
            .rpmTorque = "1,100",
            .gearbox = "12-speed automated manual (AMT)",
            .emission = "Euro 4",
            .tyres = "295/80R22.5, 8 tyres",
            .brakes = "Air disc on all wheels, ABS, EBS",
            .retarder = "Hydraulic",
            .frontSusp = "Electronic air (ECAS), kneeling",
            .rearSusp = "Electronic air, steering tag axle",
            .bestFor = "Long-distance premium and sleeper buses on 13.5 m bodies",
            .pros = "Very stable at high speed, tight turns thanks to the steering tag axle, high "
                    "comfort",
            .cons = "High price and fuel use, longer build time",
            .wheelbase = 6350,
            .gvw = 24000,
            .tank = 400,
        },
        {
            .id = "Sasis_05_Tronton_B",
            .name = "Tronton Chassis B V8 (3 axles)",
            .suspension = "Air",
            .engine = "16.4 L V8",
            .note = "Most powerful, the pride of big POs",
            .axles = 3,
            .hp = 520,
            .torque = 2550,
            .price = 2'150'000'000,
            .kmPerL = 2.6f,
            .comfortMod = 0.07f,
            .serviceMul = 1.3f,
            .premium = true,
            .extraDays = 2,
            .rpmPower = "1,900",
            .rpmTorque = "1,000",
            .gearbox = "12-speed automated manual (AMT)",
            .emission = "Euro 4",
            .tyres = "295/80R22.5, 8 tyres",
            .brakes = "Air disc on all wheels, ABS, EBS",
            .retarder = "Hydraulic, high power",
            .frontSusp = "Electronic air (ECAS), kneeling",
            .rearSusp = "Electronic air, tag axle",
            .bestFor = "Flagship buses on the longest routes and island crossings",
            .pros = "Strongest engine, effortless on long climbs, biggest comfort bonus",
            .cons = "Most expensive, highest fuel use and service cost, two extra days at the "
                    "coachbuilder",
            .wheelbase = 6350,
            .gvw = 26000,
            .tank = 480,
        },
        {
            .id = "Sasis_06_Tronton_Maxi",
            .name = "Tronton Maxi Chassis (3 axles)",
            .suspension = "Air",
            .engine = "12 L inline-6",
            .note = "For maxi and double decker bodies",
            .axles = 3,
            .hp = 420,
            .torque = 2000,
            .price = 1'750'000'000,
            .kmPerL = 2.9f,
            .comfortMod = 0.05f,
            .serviceMul = 1.15f,
            .premium = true,
            .extraDays = 1,
            .rpmPower = "1,900",
            .rpmTorque = "1,100",
            .gearbox = "12-speed automated manual (AMT)",
            .emission = "Euro 4",
            .tyres = "295/80R22.5, 8 tyres",
            .brakes = "Air disc on all wheels, ABS, EBS",
            .retarder = "Hydraulic",
            .frontSusp = "Air, 2 bellows",
            .rearSusp = "Air, fixed tag axle",
            .bestFor = "Double decker and maxi bodies",
            .pros = "Long wheelbase carries the heaviest bodies, cheaper than the other tronton "
                    "chassis",
            .cons = "Wide turning circle, slower to pull away with a full load",
            .wheelbase = 7000,
            .gvw = 25000,
            .tank = 400,
        },
    };
    return table;
}

// TX
const std::vector<LayoutDef>& CorvaKaroseri::Layouts() {
    // The columns are id, name, class, seat options, comfort, price per seat and whether it is for
    // two decks. Seat options must run from most to fewest, because Comfort takes a later one as
    // roomier: for eko32 59 seats cost 0.04, 55 change nothing and 50 gain 0.04. Class 4 makes a
    // layout a sleeper, with 5 more working days and no leaf springs; a class above 2 adds a day
    // off the shelf. The last row alone goes into the double-decker, and into no other body. The
    // ids vip22 and supereks21 are also named in LayoutOnChassis, so renaming one here would lift
    // its ban on leaf springs.
    static const std::vector<LayoutDef> table{
        {"eko32", "Economy 3-2", 0, {59, 55, 50}, 0.4f, 1'800'000},
        {"patas22", "Patas 2-2", 1, {45, 40}, 0.5f, 2'200'000},
        {"bisnis22", "Business 2-2", 2, {40, 36}, 0.58f, 3'000'000},
        {"eks22", "Executive 2-2", 3, {36, 32, 30}, 0.72f, 4'000'000},
        {"vip22", "VIP 2-2 legrest", 3, {28, 26}, 0.8f, 5'000'000},
        {"supereks21", "Super Executive 2-1", 3, {24, 21}, 0.86f, 6'000'000},
        {"sleeper21", "Sleeper 2-1", 4, {30, 28}, 0.9f, 15'000'000},
        {"combi", "Sleeper Combi", 4, {26}, 0.92f, 32'000'000},
        {"sleeper11", "Sleeper 1-1", 4, {22, 20}, 0.95f, 28'000'000},
        {"dd", "Double Decker 2-2", 5, {60, 54, 48}, 0.88f, 4'500'000, true},
    };
    return table;
}

// TX
const std::vector<CoachbuilderDef>& CorvaKaroseri::Builders() {
    // The lists hold body numbers, which are places in the table of bodies in CorvaKaroseri.cpp,
    // and bodies counts while NewSeriesOnly is set, bodiesV1 otherwise. So dd, body 8, is now made
    // by wira; by the older lists MakerOf would find arunika first. The price factor covers body
    // and seats alone: exec with 30 executive seats is 720,000,000, and samudra's 1.15 makes it
    // 828,000,000 before air conditioning and interior. The specialist's extra comfort needs both
    // its amount and the switch sleeperDdSpecialist.
    static const std::vector<CoachbuilderDef> table{
        {
            .id = "arunika",
            .name = "Karoseri Malang 1",
            .city = "Jawa Timur",
            .note = "The biggest coachbuilder, newest designs, long queue",
            .priceMul = 1.25f,
            .comfortAdd = 0.04f,
            .queueDays = 6,
            .bodies = {9, 10},
            .bodiesV1 = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10},
        },
        {
            .id = "samudra",
            .name = "Karoseri Malang 2",
            .city = "Jawa Timur",
            .note = "Sleeper and double decker specialist, premium finish",
            .priceMul = 1.15f,
            .comfortAdd = 0.03f,
            .specialistAdd = 0.03f,
            .queueDays = 4,
            .sleeperDdSpecialist = true,
            .bodiesV1 = {6, 8, 9, 10},
        },
        {
            .id = "wira",
            .name = "Karoseri Ungaran",
            .city = "Jawa Tengah",
            .note = "Big and steady, fair price",
            .priceMul = 1,
            .comfortAdd = 0.02f,
            .queueDays = 3,
            .bodies = {8},
            .bodiesV1 = {1, 2, 3, 4, 5, 6, 7, 9},
        },
        {
            .id = "lintas",
            .name = "Karoseri Magelang",
            .city = "Jawa Tengah",
            .note = "Lower price, short queue",
            .priceMul = 0.95f,
            .comfortAdd = 0.01f,
            .queueDays = 2,
            .bodiesV1 = {1, 5, 6, 7},
        },
        {
            .id = "tirta",
            .name = "Karoseri Tirta Bodi",
            .city = "Bandung",
            .note = "Small and medium bus specialist, no queue",
            .priceMul = 0.92f,
            .comfortAdd = 0.01f,
            .bodiesV1 = {1, 5},
        },
    };
    // MakerOf hands out addresses of these rows, so the table must not be changed or rebuilt while
    // the program runs.
    return table;
}

// TX
const std::vector<OptionDef>& CorvaKaroseri::Materials() {
    // After id and name come the price per seat, the price per bus, the comfort and the extra
    // days; what is left out falls to the defaults of OptionDef. Fabric must stay first and free,
    // since OptOf gives the first row for an unknown id. Leather in a bus of 30 seats costs
    // 18,000,000 and adds 0.03 to the comfort, however many seats there are.
    static const std::vector<OptionDef> table{
        {"fabric", "Fabric"},
        {"velvet", "Velvet", 150'000, 0, 0.01f},
        {"leather", "Synthetic leather", 600'000, 0, 0.03f},
        {"perforated", "Perforated leather", 900'000, 0, 0.04f},
    };
    return table;
}

// TX
const std::vector<OptionDef>& CorvaKaroseri::Motifs() {
    // Same columns as the materials, and plain is first for the same reason. Several motifs change
    // nothing but the look. Two-tone panels cost 25,000 a seat and bring no comfort, while batik
    // on 32 seats costs 1,600,000 and brings 0.003.
    static const std::vector<OptionDef> table{
        {"plain", "Plain"},
        {"stripe", "Stripes"},
        {"check", "Checkered"},
        {"logo", "Embroidered PO logo", 75'000, 0, 0.005f},
        {"wave", "Waves"},
        {"diamond", "Diamonds"},
        {"dots", "Dots"},
        {"chevron", "Chevron"},
        {"pinstripe", "Pinstripe"},
        {"twotone", "Two-tone panels", 25'000},
        {"batik", "Batik", 50'000, 0, 0.003f},
        {"quilted", "Quilted stitching", 100'000, 0, 0.005f},
    };
    return table;
}

// TX
const std::vector<OptionDef>& CorvaKaroseri::Colors() {
    // Fields are named here because the prices between name and colour are skipped. The parts of a
    // colour are red, green and blue from 0 to 1. SumOf doesn't read this table, so a price or
    // comfort given to a colour would not reach the order.
    static const std::vector<OptionDef> table{
        {.id = "navy", .name = "Navy blue", .color = {0.12f, 0.17f, 0.32f}},
        {.id = "maroon", .name = "Maroon", .color = {0.42f, 0.1f, 0.13f}},
        {.id = "grey", .name = "Grey", .color = {0.36f, 0.37f, 0.4f}},
        {.id = "cream", .name = "Brown cream", .color = {0.55f, 0.44f, 0.31f}},
        {.id = "black", .name = "Black gold", .color = {0.1f, 0.1f, 0.1f}},
        {.id = "royal", .name = "Royal blue", .color = {0.1f, 0.24f, 0.55f}},
        {.id = "sky", .name = "Sky blue", .color = {0.3f, 0.5f, 0.7f}},
        {.id = "tosca", .name = "Tosca", .color = {0.05f, 0.38f, 0.4f}},
        {.id = "green", .name = "Forest green", .color = {0.12f, 0.32f, 0.18f}},
        {.id = "olive", .name = "Olive", .color = {0.33f, 0.34f, 0.16f}},
        {.id = "red", .name = "Red", .color = {0.6f, 0.08f, 0.08f}},
        {.id = "wine", .name = "Wine", .color = {0.3f, 0.05f, 0.1f}},
        {.id = "orange", .name = "Orange", .color = {0.7f, 0.32f, 0.08f}},
        {.id = "mustard", .name = "Mustard", .color = {0.66f, 0.5f, 0.12f}},
        {.id = "purple", .name = "Purple", .color = {0.3f, 0.14f, 0.4f}},
        {.id = "pink", .name = "Dusty pink", .color = {0.62f, 0.3f, 0.38f}},
        {.id = "beige", .name = "Beige", .color = {0.7f, 0.62f, 0.48f}},
        {.id = "brown", .name = "Brown", .color = {0.33f, 0.21f, 0.13f}},
        {.id = "charcoal", .name = "Charcoal", .color = {0.2f, 0.21f, 0.23f}},
        {.id = "silver", .name = "Light grey", .color = {0.58f, 0.59f, 0.6f}},
    };
    return table;
}

// TX
const std::vector<OptionDef>& CorvaKaroseri::Extras() {
    // SumOf takes these rows by position and not by id: 0 for usb, 1 for avod, 2 for curtain.
    // Swapping two of them would charge one extra for another without an error. A new one goes at
    // the end and needs its own switch and line in SumOf. For 30 seats USB costs 4,500,000 and the
    // screens 105,000,000, with 3 more working days; the curtains cost 8,000,000 for a bus of
    // whatever size.
    static const std::vector<OptionDef> table{
        {"usb", "USB charger per seat", 150'000, 0, 0.01f},
        {"avod", "Seat-back entertainment screen", 3'500'000, 0, 0.03f, 3},
        {"curtain", "Curtains and reading lamps", 0, 8'000'000, 0.01f},
    };
    return table;
}
