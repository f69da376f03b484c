/*
 * Checks how errors turn into text. A helper catches whatever an action raises as an exception
 * pointer, which then goes to ErrorText, ErrorMessage and IsCancellation. The cases cover an error
 * with an inner one, foreign objects, a null pointer and an aggregate.
 */
#include "engine/base/Error.h"

namespace orvanta {

// Inlining would take this frame, and with it the name, out of the stack text that the first test
// searches.
[[gnu::noinline]] void RaiseDeepInside() {
    throw FormatError("bad letter", std::make_exception_ptr(TimeoutError("late")));
}

namespace {

std::exception_ptr Caught(auto action) {
    try {
        action();
    } catch (...) {
        return std::current_exception();
    }
    return nullptr;
}

TEST(Error, TellsTypeMessageStackAndInnerErrors) {
    std::exception_ptr stored = Caught([] { RaiseDeepInside(); });
    std::exception_ptr again = Caught([&] { std::rethrow_exception(stored); });
    // Exception pointers compare by identity, so a copy made while rethrowing would fail here.
    EXPECT_EQ(stored, again) << "the very object that was raised";

    std::string text = ErrorText(stored);
    EXPECT_THAT(text, testing::StartsWith("FormatError: bad letter\n"));
    EXPECT_THAT(text, testing::HasSubstr("RaiseDeepInside()"));
    EXPECT_THAT(text, testing::HasSubstr("---> TimeoutError: late"));
    EXPECT_EQ(ErrorMessage(stored), "bad letter");
}

TEST(Error, ForeignObjectsAndAggregatesHaveATextToo) {
    EXPECT_THAT(ErrorText(Caught([] { throw std::out_of_range("far"); })), testing::HasSubstr("out_of_range: far"));
    // An int has no message to show, so the test asks only for some text.
    EXPECT_FALSE(ErrorText(Caught([] { throw 5; })).empty());
    EXPECT_EQ(ErrorText(nullptr), "");

    auto both = Caught([] {
        throw AggregateError({std::make_exception_ptr(ConversionError("a")), std::make_exception_ptr(JsonError("b"))});
    });
    EXPECT_THAT(ErrorText(both),
                testing::AllOf(testing::HasSubstr("ConversionError: a"), testing::HasSubstr("JsonError: b")));
    EXPECT_FALSE(IsCancellation(both));
    EXPECT_TRUE(IsCancellation(std::make_exception_ptr(CancelledError())));
}

} // namespace
} // namespace orvanta
