/*
 * Runs the production modifiers on a small JSON world and compares the world, the command and the
 * returned failure with fixed values. The fixture's constructor installs the configuration; a test
 * then calls SetWorld and after it Run, which builds the command and keeps it in cmd, where
 * results can be read. The step lists in the configuration do part of the work: they count
 * finished units and start the next one. Some tests run again on the world that the run before has
 * left, so the order of their calls matters.
 */
#include "model/rules/RulesFixture.h"

namespace orvanta {
namespace {

class ProductionModifiers : public RulesFixture {
protected:
    ProductionModifiers() {
        // The unit is counted under its class while out still names it, so this comes before the
        // next one is popped. The sum in time shows at which moments the steps ran. Since at is
        // cleared first and set again just for a popped unit, an empty queue leaves it at 0. The
        // 60 seconds hold for both classes, unlike the BuildTime that the forecast uses.
        const std::string step = R"([{"modifier":"add","class":"done","object":"@object_id","name":"#out","value":1},
            {"modifier":"add","class":"done","object":"@object_id","name":"time","value":"@at"},
            {"modifier":"pop","class":"map","object":"@object_id","queue":"q","name":"next"},
            {"modifier":"update","class":"map","object":"@object_id","name":"out","value":"@next"},
            {"modifier":"update","class":"map","object":"@object_id","name":"at","value":0},
            {"if":"@next","modifier":"set_process_length","length_second":60}])";
        const std::string stop =
            R"([{"modifier":"update","class":"map","object":"@object_id","name":"stopped","value":1}])";
        SetConfig(R"({"items":{"900":{"MaxLimit":30}},
            "units":{"11":{"HousingSpace":2,"BuildTime":60},"12":{"HousingSpace":5,"BuildTime":40}},
            "actions":{"factory":{"2":{"on_finish_one_unit":)" +
                  step + R"(,"stop_production":)" + stop + R"(}},
                       "new_factory":{"2":{"on_finish_one_unit":)" +
                  step + "}}}}");
    }

    // A factory with one unit of class 1 in production and three of class 1 and two of class 2 behind it.
    static std::string Factory(int32_t used, int32_t limit = 0) {
        // The room in used doesn't include the unit in production. A limit of 0 leaves the 30 of
        // item 900 in force.
        return R"({"map":{"7":{"at":1030,"state":2,"out":1,"boost_till":1100,"spaceport_id":9,"q_end":2,"q_0":1,
            "q_0counter":3,"q_1":2,"q_1counter":2,"limit":)" +
               std::to_string(limit) + R"(},"9":{"code":900}},"user":{"upgrades":{"1":11,"2":12}},
            "factory_units":{"7":{"total":)" +
               std::to_string(used) + "}}}";
    }

    // Unless the command brings its own time it runs at 1000, 30 seconds before the factory's
    // first unit is done. The item halves build times under a boost.
    Ref<Dictionary> Run(const std::string& record, const std::string& command = "{}") {
        cmd = Tree(command);
        cmd->Set("object_id", 7);
        if (!cmd->Contains("at")) {
            cmd->Set("at", 1000);
        }
        return modifiers.ExecuteModifier(Tree(record).get(), *cmd, Tree(R"({"boost_amp":2})").get());
    }

    Ref<Dictionary> cmd;
};

// The boost ends while the third unit of the queue is built: 30 s each before, 60 s and 40 s after.
TEST_F(ProductionModifiers, ForecastABoostThatEndsInTheQueue) {
    struct Case {
        int32_t used, untilFull;
        bool fits;
        int32_t limit = 0; // Other buildings than the base may make room, too.
    };
    // After the unit in production 18, 12, 8, 4 and 16 are free, and the queue needs 3 * 2 + 2 * 5
    // = 16, so the first and last case fit. With 4 free, two units of the first slot fit: 30 + 2 *
    // 30 = 90.
    for (const auto& [used, untilFull, fits, limit] : {Case{10, 200, true}, Case{16, 160, false}, Case{20, 120, false},
                                                       Case{24, 90, false}, Case{16, 200, true, 34}}) {
        SetWorld(Factory(used, limit), true);
        const auto result = Run(R"({"modifier":"finish_units_production","queue":"q","factory_class":"factory"})");
        EXPECT_EQ(TextOf(result), fits ? "null" : R"({"code":"military base is full"})");
        // As if the boost lasted: 30 + 3 * 30 + 2 * 20. The real time has 2 * 40 at its end and
        // comes to 200.
        EXPECT_EQ((*cmd)["total_time"].AsInt(), 160);
        EXPECT_EQ((*cmd)["total_time_real"].AsInt(), 200);
        EXPECT_EQ((*cmd)["time_to_limit"].AsInt(), untilFull) << used;
    }
}

TEST_F(ProductionModifiers, FinishEverythingAtOnce) {
    SetWorld(Factory(0));
    EXPECT_EQ(Run(R"({"modifier":"finish_units_production","queue":"q","factory_class":"factory"})"), nullptr);
    EXPECT_EQ((*cmd)["total_time"].AsInt(), 30 + 5 * 60);
    EXPECT_EQ(model.Get("done", "7", "1"), 4);
    EXPECT_EQ(model.Get("done", "7", "2"), 2);
    EXPECT_EQ(model.Get("map", "7", "at"), 0);
    // The last step has left at at 0, so a second call finds nothing in production.
    EXPECT_EQ(TextOf(Run(R"({"modifier":"finish_units_production","queue":"q","factory_class":"factory"})")),
              R"({"code":"factory is not in production state"})");
}

TEST_F(ProductionModifiers, CatchUpWithTheCommand) {
    SetWorld(Factory(0));
    const std::string room = R"({"at":1150,"current_units":0,"housing_space":2,"units_limit":9,"cmd_version":1})";
    EXPECT_EQ(Run(R"({"modifier":"build_all_units_till_cmd","queue":"q"})", room), nullptr);
    EXPECT_EQ(model.Get("done", "7", "1"), 3);                     // at 1030, 1090 and 1150
    EXPECT_EQ(model.Get("done", "7", "time"), 1030 + 1090 + 1150); // each at its own time
    EXPECT_EQ(model.Get("map", "7", "at"), 1210);
    EXPECT_EQ((*cmd)["at"].AsInt(), 1150);

    SetWorld(Factory(0)); // the next unit doesn't fit
    // With 8 + 1 the first unit may finish. Then the size of the next is read as 2, and 8 + 2
    // exceeds 9.
    const std::string full = R"({"at":1150,"current_units":8,"housing_space":1,"units_limit":9,"cmd_version":1})";
    EXPECT_EQ(Run(R"({"modifier":"build_all_units_till_cmd","queue":"q"})", full), nullptr);
    EXPECT_EQ(model.Get("done", "7", "1"), 1);
    EXPECT_EQ(model.Get("map", "7", "stopped"), 1);
    EXPECT_EQ(TextOf(Run(R"({"modifier":"build_all_units_till_cmd","queue":"q"})", full)),
              R"({"code":"factory is not in production state"})");

    SetWorld(Factory(0));
    // One second short of the second unit's 1090.
    EXPECT_EQ(Run(R"({"modifier":"build_all_units_till_cmd_new","queue":"q"})", R"({"at":1089})"), nullptr);
    EXPECT_EQ(model.Get("done", "7", "1"), 1);
}

TEST_F(ProductionModifiers, RemoveFromTheQueue) {
    struct Case {
        int32_t index;
        std::string changes;
        int32_t unit;
    };
    // Index 0 changes nothing in the world, 2 lies in the first slot of three, and 5 is the last
    // unit of the second.
    for (const auto& [index, changes, unit] :
         {Case{0, "", 11}, Case{2, "map/7/q_0counter=2", 11}, Case{5, "map/7/q_1counter=1", 12}}) {
        SetWorld(Factory(0));
        EXPECT_EQ(Run(R"({"modifier":"remove_from_queue","queue":"q","out_1":"first","out_2":"unit","index":)" +
                      std::to_string(index) + "}"),
                  nullptr);
        EXPECT_EQ(model.GetChangesForServer(), changes);
        EXPECT_EQ((*cmd)["first"].AsInt(), index == 0 ? 1 : 0);
        EXPECT_EQ((*cmd)["unit"].AsInt(), unit);
    }
    SetWorld(R"({"map":{"7":{"at":5,"q_end":2,"q_0":1,"q_0counter":1,"q_1":2,"q_1counter":3}}})");
    const std::string record = R"({"modifier":"remove_from_queue","queue":"q","out_1":"a","out_2":"b","index":)";
    // It is the last of its slot, so the next one moves up.
    EXPECT_EQ(Run(record + "1}"), nullptr);
    EXPECT_EQ(model.GetChangesForServer(),
              "map/7/q_0=2,map/7/q_0counter=3,map/7/q_1=0,map/7/q_1counter=0,map/7/q_end=1");
    // Three units are left after the first removal, so position 4 lies behind the end.
    EXPECT_EQ(TextOf(Run(record + "4}")), R"({"code":"incorrect index"})");
}

TEST_F(ProductionModifiers, ReinforceFromTheFactoriesInTurn) {
    const std::string units =
        R"("user":{"upgrades":{"1":11}},"factory_units":{"10":{"1":2,"total":4},"9":{"1":2,"total":9},
        "100":{"1":1,"total":5}}})";
    SetWorld("{" + units);
    // The turn goes from 0 to 1, 2, 0 and 1. Factory 10 gives twice, and its total falls by 2 for
    // each unit, from 4 to 0.
    const std::string record = R"({"modifier":"reinforce_factory_units","unit_class":1,"unit_count":4})";
    EXPECT_EQ(Run(record), nullptr); // in text order: 10, 100, 9, 10
    EXPECT_EQ(model.GetChangesForServer(),
              "factory_units/10/1=0,factory_units/10/total=0,factory_units/100/1=0,factory_units/100/total=3,"
              "factory_units/9/1=1,factory_units/9/total=7,reinforce/10/1=2,reinforce/100/1=1,reinforce/9/1=1,"
              "user/stats/units_spent_count=1");
    SetWorld("{" + units);
    // Factory 9 gives at totals 9 and 7 and then has no such unit; 100 follows at 5 and 10 at 4.
    EXPECT_EQ(Run(record, R"({"smooth_units_distribution":2})"), nullptr); // always the fullest that has one
    EXPECT_EQ(model.Get("reinforce", "9", "1"), 2);
    EXPECT_EQ(model.Get("reinforce", "100", "1"), 1);
    EXPECT_EQ(model.Get("user", "stats", "units_spent_count"), 0);
}

} // namespace
} // namespace orvanta
