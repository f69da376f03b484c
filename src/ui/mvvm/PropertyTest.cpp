/*
 * Pins down when a Property tells its listener and how untyped values are turned into typed ones.
 * The tests of telling count the calls in the fixture, which Told resets before it writes.
 */
#include "ui/mvvm/Property.h"

#include <gtest/gtest.h>

#include "engine/base/Error.h"
#include "engine/base/Maths.h"

namespace orvanta {

struct PropertyTest : testing::Test {
    // Returns how often the property told of these writes. The listener stays on it afterwards, so
    // later writes in the same test go on counting.
    template <class T> int32_t Told(Property<T>& property, std::vector<T> writes) {
        told = 0;
        property.OnValueChanged.Set([this] { ++told; });
        for (T& value : writes) property.SetValue(value);
        return told;
    }
    int32_t told = 0;
};

TEST_F(PropertyTest, TellsOfOtherValuesAlone) {
    Property<int32_t> number;
    // The number starts at 0, so the first write is silent, as is the second 5.
    EXPECT_EQ(Told(number, {0, 5, 5, 6}), 2);
    Property<std::string> text;
    EXPECT_EQ(Told(text, {"a", "a", "b"}), 2);
    // Absent values always count as different.
    Property<std::optional<bool>> maybe;
    // Only the second true is silent: an absent value on either side counts as a change, even
    // absent after absent.
    EXPECT_EQ(Told(maybe, {std::nullopt, true, true, std::nullopt}), 3);
    Property<Ref<MvvmParam<bool, bool>>> record;
    auto one = New<MvvmParam<bool, bool>>(), other = New<MvvmParam<bool, bool>>();
    // The first two writes tell because the old reference is null. The two records hold equal
    // values but are different objects, so the last write tells as well.
    EXPECT_EQ(Told(record, {nullptr, one, one, other}), 3);
    Property<std::vector<std::string>> lists;
    // Lists are not compared by content, so an equal one tells again.
    EXPECT_EQ(Told(lists, {{"a"}, {"a"}}), 2);
}

TEST_F(PropertyTest, ForceTellsAlwaysAndSilentWritesNever) {
    Property<int32_t> number;
    // Writes nothing; it only attaches the listener and resets the count.
    Told(number, {});
    number.Force(0);
    number.Force(0);
    EXPECT_EQ(told, 2);
    number.SetValueWithoutEvent(7);
    // Silent because the write before it has already stored 7.
    number.SetValue(7);
    number.SetUntypedValue(Value(8));
    EXPECT_EQ(told, 2);
    EXPECT_EQ(number.Value(), 8);
    // Untyped writes do not convert, so a text is refused even if it reads as a number, and the 8
    // stays.
    EXPECT_THROW(number.SetUntypedValue(Value("9")), ConversionError);
    EXPECT_THROW(number.SetUntypedValue({}), MissingObjectError);
    EXPECT_EQ(number.Value(), 8);
    EXPECT_TRUE((ObjectProperty<MvvmParam<bool, bool>>().Value()));
}

TEST_F(PropertyTest, ValuesAreConvertedWithoutFailing) {
    // Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4.
    EXPECT_EQ(untyped::Converted<int32_t>(Value(2.5f)), 2);
    EXPECT_EQ(untyped::Converted<int32_t>(Value(3.5f)), 4);
    EXPECT_EQ(untyped::Converted<int32_t>(Value("12")), 12);
    EXPECT_EQ(untyped::Converted<int32_t>(Value("twelve")), 0);
    // 2 to the power of 40 does not fit into 32 bits, so the default comes back and not a
    // truncated number.
    EXPECT_EQ(untyped::Converted<int32_t>(Value(int64_t(1) << 40)), 0);
    EXPECT_EQ(untyped::Converted<std::string>(Value(42)), "42");
    EXPECT_TRUE(untyped::Converted<bool>(Value(0.5f)));
    EXPECT_EQ(untyped::Converted<float>(Value(true)), 1);
    // Only scalar types are converted; a record has to match exactly, or its default is returned.
    EXPECT_EQ(untyped::Converted<Vector2>(Value(3)), Vector2());
    EXPECT_EQ(untyped::Converted<Vector2>(Value::Box(Vector2{1, 2})), (Vector2{1, 2}));
    EXPECT_EQ(untyped::Converted<std::optional<bool>>(Value(true)), true);
}

} // namespace orvanta
