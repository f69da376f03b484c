/*
 * Carries the sender and the parameters of an untyped event to handlers that receive only the base
 * class. Separate classes hold one, two, three or a whole list of values. The classes for one
 * value and for a list also have static readers, which take the base reference and return false
 * when the class, the count or a value does not fit. Readers for enumerations and objects are
 * templates, so they are defined here.
 */
#pragma once

#include "engine/base/Value.h"

namespace orvanta {

// What an untyped action of a form or widget tells: who raised it, and up to any number of parameters.
class UIEventArgs : public RefCounted {
public:
    // The sender is optional, so handlers must be ready for Sender to give null.
    explicit UIEventArgs(RefCounted* sender = nullptr) : _sender(sender) {}
    ~UIEventArgs() override;
    RefCounted* Sender() const { return _sender.Get(); }

private:
    Handle<RefCounted> _sender;
};

// The readers take whatever a handler got. They set their result first, and give false for other arguments.
class UIEventArgsWithObj : public UIEventArgs {
public:
    // Leaves the sender null; use the other constructor when handlers need to know who raised the
    // event.
    explicit UIEventArgsWithObj(Value param) : param(std::move(param)) {}
    UIEventArgsWithObj(RefCounted* sender, Value param) : UIEventArgs(sender), param(std::move(param)) {}
    Value param;

    static bool GetParamInt(const UIEventArgs& args, int32_t& value); // -1 when there is none; reads texts, too
    static bool GetParamFloat(const UIEventArgs& args, float& value);
    static bool GetParamString(const UIEventArgs& args, std::string& value);
    static bool GetParamBool(const UIEventArgs& args, bool& value);
    template <class E> static bool GetParamEnum(const UIEventArgs& args, E& value) { // a member, its name or its number
        // This is the value zero, even if the enumeration declares no such member, so use it only
        // when the result is true.
        value = E{};
        const Value* param = ParamOf(args);
        if (!param) return false;
        std::optional<E> member;
        // The first form that fits decides. A number that matches no member is not tried again as
        // a name.
        if (const E* given = param->AsBoxed<E>())
            member = *given;
        else if (const auto number = param->AsInt())
            member = static_cast<E>(*number);
        else if (const std::string* name = param->AsText())
            member = EnumNamed<E>(*name);
        // The test covers all three forms, since a cast accepts numbers without a member. For
        // members 0 to 2, a parameter of 7 gives false and value stays E{}.
        if (!member || !IsDefined(*member)) return false;
        value = *member;
        return true;
    }
    // A missing parameter and an object of another type both give null and false. The result is a
    // bare pointer that holds no reference of its own.
    template <class T> static bool GetParamT(const UIEventArgs& args, T*& value) {
        const Value* param = ParamOf(args);
        value = param ? param->AsObject<T>() : nullptr;
        return value != nullptr;
    }

private:
    static const Value* ParamOf(const UIEventArgs& args); // none when there is no parameter
};

// Has no readers. It derives directly from the base, so the readers for a single parameter refuse
// it, and a handler has to cast to this class itself.
class UIEventArgsWithTwoObj : public UIEventArgs {
public:
    UIEventArgsWithTwoObj(RefCounted* sender, Value param1, Value param2)
        : UIEventArgs(sender)
        , param1(std::move(param1))
        , param2(std::move(param2)) {}
    Value param1, param2;
};

// Differs from a list that happens to hold three values: the message box readers refuse this class
// despite the matching number.
class UIEventArgsWithThreeObj : public UIEventArgs {
public:
    UIEventArgsWithThreeObj(RefCounted* sender, Value param1, Value param2, Value param3)
        : UIEventArgs(sender)
        , param1(std::move(param1))
        , param2(std::move(param2))
        , param3(std::move(param3)) {}
    Value param1, param2, param3;
};

class UIEventArgsWithObjects : public UIEventArgs {
public:
    UIEventArgsWithObjects(RefCounted* sender, std::vector<Value> parameters)
        : UIEventArgs(sender)
        , parameters(std::move(parameters)) {}
    // The position gives a value its meaning, as the readers go by index. In the message box form
    // with six values, index 4 is the buttons mode.
    std::vector<Value> parameters;

    // What a message box was asked with. The number of parameters decides; texts must not be empty, and enumerations
    // are given by their members' names.
    template <class ButtonsSetup>
    static bool GetMessageBoxArguments(const UIEventArgs& args, std::string& title, std::string& message,
                                       std::string& yesCallbackParam, std::string& noCallbackParam,
                                       ButtonsSetup& buttonsMode, std::string& yesButtonTex) {
        // This value stands for yes and no.
        buttonsMode = static_cast<ButtonsSetup>(1);
        // The null keeps the place of the buttons mode, which is read as a member below. Without
        // it the button text would be taken from index 4 instead of 5.
        const bool given =
            Texts(args, 6, {&title, &message, &yesCallbackParam, &noCallbackParam, nullptr, &yesButtonTex});
        // The callback parameters are not tested, so they may be empty. The mode is read only
        // after title and message have passed; until then it keeps its default.
        return given && !title.empty() && !message.empty() && ReadMember(args, 4, buttonsMode) && !yesButtonTex.empty();
    }
    static bool GetMessageBoxArguments(const UIEventArgs& args, std::string& p1, std::string& p2, std::string& p3);
    static bool GetMessageBoxArguments(const UIEventArgs& args, std::string& p1, std::string& p2, std::string& p3,
                                       bool& p4, std::string& p5); // the last one may be empty
    static bool GetMessageBoxArguments(const UIEventArgs& args, std::string& p1, std::string& p2, std::string& p3,
                                       bool& p4);
    static bool GetMessageBoxArguments(const UIEventArgs& args, std::string& p1, bool& p2);
    // The constraint keeps this template from competing with the plain overloads when the last
    // argument is a std::string or a bool.
    template <class E>
        requires std::is_enum_v<E>
    static bool GetMessageBoxArguments(const UIEventArgs& args, std::string& p1, std::string& p2, E& p3) {
        p3 = E{};
        return Texts(args, 3, {&p1, &p2, nullptr}) && !p1.empty() && !p2.empty() && ReadMember(args, 2, p3);
    }
    template <class E>
        requires std::is_enum_v<E>
    static bool GetMessageBoxArguments(const UIEventArgs& args, std::string& title, std::string& msg,
                                       std::string& button, E& yesParam) {
        yesParam = E{};
        return Texts(args, 4, {&title, &msg, &button, nullptr}) && !title.empty() && !msg.empty() && !button.empty() &&
               ReadMember(args, 3, yesParam);
    }
    static bool GetTwoStringArguments(const UIEventArgs& args, std::string& p1, std::string& p2,
                                      bool p1CanBeEmpty = false, bool p2CanBeEmpty = false);
    template <class E> static bool GetTArgument(const UIEventArgs& args, E& p1) {
        p1 = E{};
        // With a null entry, Texts fills nothing and serves only to check the class and the count,
        // which ReadMember needs.
        return Texts(args, 1, {nullptr}) && ReadMember(args, 0, p1);
    }
    template <class T> static bool GetTwoTArguments(const UIEventArgs& args, T*& p1, T*& p2) {
        p1 = p2 = nullptr;
        if (!Texts(args, 2, {nullptr, nullptr})) return false;
        // Both objects go into locals first, so the caller gets both or neither. If only the
        // second has the wrong type, p1 stays null, too.
        T* first = ParameterOf(args, 0).AsObject<T>();
        T* second = ParameterOf(args, 1).AsObject<T>();
        if (!first || !second) return false;
        p1 = first;
        p2 = second;
        return true;
    }

private:
    // Empties the texts, then fills them when there are exactly so many parameters.
    static bool Texts(const UIEventArgs& args, size_t count, std::initializer_list<std::string*> texts);
    static const Value& ParameterOf(const UIEventArgs& args, size_t index);
    static bool ReadTruth(const UIEventArgs& args, size_t index, bool& truth);
    // A text that names no member replaces the caller's default with E{}: a buttons mode preset to
    // 1 becomes 0, and the result is false.
    template <class E> static bool ReadMember(const UIEventArgs& args, size_t index, E& into) {
        const std::optional<E> member = EnumNamed<E>(ParameterOf(args, index).ToText());
        into = member.value_or(E{});
        return member.has_value();
    }
};

} // namespace orvanta
