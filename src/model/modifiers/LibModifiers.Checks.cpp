// Conditions of a command: an error refuses it, or the outcome goes into a variable.

#include "model/modifiers/LibModifiers.h"
#include "config/Names.h"
#include "core/services/StaticDependenciesHolder.h"
#include "core/settings/BuildSettingsAsset.h"
#include "model/modifiers/ModifierValues.h"
#include "model/rules/LibProcessor.h"
#include "model/world/LibModel.h"

namespace orvanta {

using namespace rules;

// Compares a value of the world, a pair of parameters or the client version with what the
// configuration expects. The world checks read through WorldValue and answer null to let the
// command go on, or an error to refuse it. The parameter checks share Orders for the four ordering
// operators and compare as text for equality. The variants with a variable write the outcome to
// the command instead of, or besides, refusing. allow_action is the exception: it checks nothing
// and records in the world which actions are permitted.
static int32_t WorldValue(const Dictionary& params) {
    return StaticDependenciesHolder::LibModel->Get(TextIn(params, "class"), TextIn(params, "object"),
                                                   TextIn(params, "name"));
}

// Strict: a value equal to the parameter is refused. above_equal is the one that lets it through.
Ref<Dictionary> LibModifiers::above(Dictionary& params, Dictionary&, const Dictionary*) {
    return WorldValue(params) > Int(params, "value") ? nullptr
                                                     : Failure(GlobalConstants::ActionsErrorsCodes::ShouldBeAbove);
}

Ref<Dictionary> LibModifiers::above_equal(Dictionary& params, Dictionary&, const Dictionary*) {
    return WorldValue(params) >= Int(params, "value")
               ? nullptr
               : Failure(GlobalConstants::ActionsErrorsCodes::ShouldBeAboveOrEqual);
}

Ref<Dictionary> LibModifiers::below_equal(Dictionary& params, Dictionary&, const Dictionary*) {
    return WorldValue(params) <= Int(params, "value")
               ? nullptr
               : Failure(GlobalConstants::ActionsErrorsCodes::ShouldBeBelowOrEqual);
}

Ref<Dictionary> LibModifiers::equals(Dictionary& params, Dictionary&, const Dictionary*) {
    return WorldValue(params) == Int(params, "value") ? nullptr
                                                      : Failure(GlobalConstants::ActionsErrorsCodes::ShouldBeEqual);
}

// Its error carries a plain sentence where its neighbours carry one of the ActionsErrorsCodes.
Ref<Dictionary> LibModifiers::not_equals(Dictionary& params, Dictionary&, const Dictionary*) {
    return WorldValue(params) != Int(params, "value") ? nullptr : Failure("should not be equal, but it is");
}

// Whether `a` stands to `b` as one of the four ordering operators says; none for any other text.
static std::optional<bool> Orders(std::string_view operation, int32_t a, int32_t b) {
    if (operation == "_less") return a < b;
    if (operation == "_more") return a > b;
    if (operation == "_less_equal") return a <= b;
    if (operation == "_more_equal") return a >= b;
    return std::nullopt;
}

// The zeros are only a probe: what counts is whether Orders knows the operator, not what it
// answers. This way the list of operators exists in one place, and dereferencing the result of
// Orders is valid after this test.
static bool IsOrdering(std::string_view operation) {
    return Orders(operation, 0, 0).has_value();
}

Ref<Dictionary> LibModifiers::check_param(Dictionary& params, Dictionary&, const Dictionary*) {
    const std::string operation = TextIn(params, "operator", "");
    const Value& expected = Required(params, "expected");
    const Value& actual = Required(params, "actual");
    // Stays true for an operator that none of the branches knows, so such a check passes.
    bool passes = true;
    if (operation.empty() || operation == "_equal") {
        // Compared as text, so values of different types are equal when they print alike, and
        // neither side has to be a number.
        passes = expected.ToText() == actual.ToText();
    } else if (operation == "_not_equal") {
        passes = expected.ToText() != actual.ToText();
    } else if (IsOrdering(operation)) {
        // The expected value stands on the left: "_less" with expected 3 and actual 5 asks whether
        // 3 < 5 and passes. Only here are both sides converted to integers, so text that is no
        // number is an error for these operators alone.
        passes = *Orders(operation, Int(expected), Int(actual));
    }
    if (passes) {
        return nullptr;
    }
    // "error_message" is asked for only once the check has failed; a passing check can do without
    // it.
    auto failure = Record({{"code", Required(params, "error_message")}, {"expected", expected}, {"actual", actual}});
    failure->Set("class_id_to_fix", Int(params, "class_id_to_fix", -1));
    failure->Set("action_to_fix", TextIn(params, "action_to_fix", ""));
    failure->Set("res", TextIn(params, "res", ""));
    failure->Set("any_state", Bool(params, "any_state", false));
    return failure;
}

// For the ordering operators the variable is true when the check would fail: the configuration is written for that.
Ref<Dictionary> LibModifiers::check_param_for_variable(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const std::string operation = TextIn(params, "operator", "_equal");
    const Value& expected = Required(params, "expected");
    const Value& actual = Required(params, "actual");
    const std::string name = TextIn(params, "name");
    if (operation == "_equal") {
        cmd.Set(name, expected.ToText() == actual.ToText());
    } else if (operation == "_not_equal") {
        cmd.Set(name, expected.ToText() != actual.ToText());
    } else if (IsOrdering(operation)) {
        // Negated, unlike the two equality branches: "_less" with expected 3 and actual 5 holds,
        // so the variable becomes false. For an unknown operator no branch runs and the variable
        // is not written.
        cmd.Set(name, !*Orders(operation, Int(expected), Int(actual)));
    }
    return nullptr;
}

Ref<Dictionary> LibModifiers::check_param_include(Dictionary& params, Dictionary& cmd, const Dictionary*) {
    const Value& expected = Required(params, "expected");
    const Value& actual = Required(params, "actual");
    const Value* result = params.Find("search_result");
    // Does nothing when the configuration names no "search_result". The variable's name is the
    // value of that parameter.
    const auto store = [&](int32_t missing) {
        if (result != nullptr) {
            cmd.Set(result->ToText(), missing);
        }
    };
    // Stored as missing first and corrected to 0 when the element is found, so the variable is
    // also set on the paths that end in an error.
    store(1);
    const List* list = expected.AsList();
    const std::string text = actual.ToText();
    // An "expected" that is no list counts as not found. Elements are compared as text.
    if (list != nullptr &&
        std::any_of(list->begin(), list->end(), [&](const Value& element) { return element.ToText() == text; })) {
        store(0);
        return nullptr;
    }
    if (Int(params, "dont_raise_error", 0) != 0) {
        return nullptr;
    }
    return Record({{"code", Required(params, "error_message")}, {"expected", expected}, {"actual", actual}});
}

Ref<Dictionary> LibModifiers::check_client_version(Dictionary& params, Dictionary&, const Dictionary*) {
    const std::string operation = TextIn(params, "operator", "");
    const int32_t client = StaticDependenciesHolder::BuildSettings->versionNumber;
    const int32_t target = Int(params, "target_version");
    // The client's version stands on the left: "_more_equal" with client 120 and target 100
    // passes. An unknown operator passes as well; the empty one and the two equality operators are
    // decided below.
    bool passes = Orders(operation, client, target).value_or(true);
    if (operation.empty() || operation == "_equal") {
        passes = client == target;
    } else if (operation == "_not_equal") {
        passes = client != target;
    }
    if (passes) {
        return nullptr;
    }
    return Record({{"code", Required(params, "error_message")},
                   {"target_version", params["target_version"]},
                   {"actual", client}});
}

Ref<Dictionary> LibModifiers::allow_action(Dictionary& params, Dictionary&, const Dictionary*) {
    LibModel& model = *StaticDependenciesHolder::LibModel;
    // A trial leaves both the permissions and the filter event alone.
    if (model.DryMode) {
        return nullptr;
    }
    for (const auto& [key, value] : params) {
        // The order of the tests matters: a key is handled by the first pattern it contains, and
        // the pattern may stand anywhere in it. Keys with none of the three are ignored.
        if (key.find("reset_") != std::string::npos) {
            model.RemoveKey("user", value.ToText(), "", false);
        } else if (key.find("cmd_") != std::string::npos) {
            // Key and value are joined into one name: "cmd_a" with value 5 permits "cmd_a5".
            model.Set(WorldSections::User, "allowed_action", key + value.ToText(), 1);
        } else if (key.find("param_") != std::string::npos) {
            // Drops the six characters of "param_" and stores the number itself instead of 1:
            // "param_x" with value 7 sets "x" to 7.
            model.Set(WorldSections::User, "allowed_action", key.substr(6), Int(value));
        }
    }
    StaticDependenciesHolder::LibProcessor->_raiseFilterEvent = true;
    return nullptr;
}

} // namespace orvanta
