/*
 * Builds map objects that work on the practice game's world, configuration and Lua values without
 * a running app. The constructor puts the app into the builder state and sets the clock to
 * firstSecond; Make then wires an object to the fixture's members, and First finds a code in the
 * world and hands it to Make. Objects keep plain pointers to these members, so they must not
 * outlive the test.
 */
#pragma once

#include "battle/objects/MapObject.h"
#include "practice/rules/TestPracticeRules.h"
#include "scripting/lua/LuaFunctions.h"
#include "scripting/lua/MapObjectCachedValueSource.h"

namespace orvanta {

// Objects of the practice game's configuration, without views. They have the world and the scripts, but no managers.
class TestMapObjects : public TestPracticeRules {
protected:
    TestMapObjects() {
        game.state.AppState = AppState::Builder;
        SetTime(firstSecond);
    }
    void SetTime(int64_t second) { game.sync.Queue.UpdateServerTimeTESTONLY(second * 1000); }

    // The derived Served can reach the protected dependencies and sets them before anything else
    // is called. The state comes last, because WorldValue looks it up by the id.
    template <class T> Ref<T> Make(int32_t code, int32_t id) {
        struct Served : T {
            explicit Served(TestMapObjects& test) {
                this->_valueSource = &test.values;
                this->AppGlobalState = &test.game.state;
                this->ConfigQueryHelper = &test.game.queries;
                this->LibModel = &test.game.model;
            }
        };
        const Ref<T> object = New<Served>(*this);
        object->SetProperties(game.queries.GetConfigItemByCode(code));
        object->ConfigSection = ConfigSections::items;
        object->SetObjectId(id);
        object->SetCode(code);
        object->SetState(object->WorldValue("state"));
        return object;
    }
    // Codes of one class share their hundreds: 40100 finds 40103 too, whatever the level. Each
    // call makes a new object.
    template <class T> Ref<T> First(int32_t classId) { // of the world; none when it has no such object
        for (const std::string& id : game.model.GetKeys("map")) {
            const int32_t code = game.model.Get("map", id, "code");
            if (code / 100 == classId / 100) return Make<T>(code, std::stoi(id));
        }
        return nullptr;
    }

    // The order of these three matters: each is built from the one before it.
    LoggerOf<LuaFunctions> functionsLog{game.loggers};
    LuaFunctions functions{scripts->lua, functionsLog};
    MapObjectCachedValueSource values{game.queries, functions};
};

} // namespace orvanta
