/*
 * Reads the parameters that travel with an untyped event, for handlers that know only the base
 * class. Each public reader tests the concrete class at run time, writes its outputs and returns
 * whether the arguments fitted. Numbers and truths are parsed from the parameter's text. For
 * lists, Texts has to succeed first, because it checks the class and the count that ParameterOf
 * and ReadTruth rely on.
 */
#include "ui/forms/UIEventArgs.h"

#include "engine/base/text/Strings.h"

namespace orvanta {

UIEventArgs::~UIEventArgs() = default;

// Arguments of another class and an absent parameter both give null, so callers need one test. The
// pointer leads into args and must not outlive it.
const Value* UIEventArgsWithObj::ParamOf(const UIEventArgs& args) {
    const auto* known = dynamic_cast<const UIEventArgsWithObj*>(&args);
    return known && !known->param.IsNone() ? &known->param : nullptr;
}

// A given -1 and a failed read leave the same value, so only the result tells them apart.
bool UIEventArgsWithObj::GetParamInt(const UIEventArgs& args, int32_t& value) {
    const Value* param = ParamOf(args);
    const std::optional<int32_t> number = param ? Strings::ParseInt(param->ToText()) : std::nullopt;
    value = number.value_or(-1);
    return number.has_value();
}

bool UIEventArgsWithObj::GetParamFloat(const UIEventArgs& args, float& value) {
    const Value* param = ParamOf(args);
    const std::optional<float> number = param ? Strings::ParseFloat(param->ToText()) : std::nullopt;
    value = number.value_or(-1);
    return number.has_value();
}

bool UIEventArgsWithObj::GetParamString(const UIEventArgs& args, std::string& value) {
    const Value* param = ParamOf(args);
    // No parsing can fail here: whatever parameter is present succeeds, even if its text comes out
    // empty.
    value = param ? param->ToText() : "";
    return param != nullptr;
}

bool UIEventArgsWithObj::GetParamBool(const UIEventArgs& args, bool& value) {
    const Value* param = ParamOf(args);
    const std::optional<bool> truth = param ? Strings::ParseBool(Strings::Trim(param->ToText())) : std::nullopt;
    value = truth.value_or(false);
    return truth.has_value();
}

bool UIEventArgsWithObjects::Texts(const UIEventArgs& args, size_t count, std::initializer_list<std::string*> texts) {
    // Clearing comes before the checks, so a refused call leaves no old text in the caller's
    // variables.
    for (std::string* text : texts)
        if (text) text->clear();
    const auto* known = dynamic_cast<const UIEventArgsWithObjects*>(&args);
    // The count must match exactly, which lets a handler try several overloads in turn: five
    // parameters never pass for four.
    if (!known || known->parameters.size() != count) return false;
    size_t index = 0;
    for (std::string* text : texts) {
        // A null entry holds the place of a parameter that is read in another way. With {&p1,
        // nullptr}, index 0 fills p1 and index 1 is left to ReadTruth.
        if (text) *text = known->parameters[index].ToText();
        ++index;
    }
    return true;
}

// Checks neither class nor range. Call it only after Texts has returned true for a count above
// index.
const Value& UIEventArgsWithObjects::ParameterOf(const UIEventArgs& args, size_t index) {
    return static_cast<const UIEventArgsWithObjects&>(args).parameters[index];
}

bool UIEventArgsWithObjects::ReadTruth(const UIEventArgs& args, size_t index, bool& truth) {
    const std::optional<bool> read = Strings::ParseBool(Strings::Trim(ParameterOf(args, index).ToText()));
    truth = read.value_or(false);
    return read.has_value();
}

bool UIEventArgsWithObjects::GetMessageBoxArguments(const UIEventArgs& args, std::string& p1, std::string& p2,
                                                    std::string& p3) {
    // A refusal for an empty text leaves the others filled: "a", "", "c" gives false with p1 still
    // "a".
    return Texts(args, 3, {&p1, &p2, &p3}) && !p1.empty() && !p2.empty() && !p3.empty();
}

bool UIEventArgsWithObjects::GetMessageBoxArguments(const UIEventArgs& args, std::string& p1, std::string& p2,
                                                    std::string& p3, bool& p4, std::string& p5) {
    p4 = false;
    // ReadTruth comes last, so p4 stays false when the count is wrong or a required text is empty.
    return Texts(args, 5, {&p1, &p2, &p3, nullptr, &p5}) && !p1.empty() && !p2.empty() && !p3.empty() &&
           ReadTruth(args, 3, p4);
}

bool UIEventArgsWithObjects::GetMessageBoxArguments(const UIEventArgs& args, std::string& p1, std::string& p2,
                                                    std::string& p3, bool& p4) {
    p4 = false;
    return Texts(args, 4, {&p1, &p2, &p3, nullptr}) && !p1.empty() && !p2.empty() && !p3.empty() &&
           ReadTruth(args, 3, p4);
}

bool UIEventArgsWithObjects::GetMessageBoxArguments(const UIEventArgs& args, std::string& p1, bool& p2) {
    p2 = false;
    return Texts(args, 2, {&p1, nullptr}) && !p1.empty() && ReadTruth(args, 1, p2);
}

bool UIEventArgsWithObjects::GetTwoStringArguments(const UIEventArgs& args, std::string& p1, std::string& p2,
                                                   bool p1CanBeEmpty, bool p2CanBeEmpty) {
    return Texts(args, 2, {&p1, &p2}) && (!p1.empty() || p1CanBeEmpty) && (!p2.empty() || p2CanBeEmpty);
}

} // namespace orvanta
