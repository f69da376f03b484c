/*
 * Fills a described record from a dictionary and collects what does not fit instead of giving up.
 * Read passes the record together with its reader through fields::Read as an untyped pointer;
 * ReadMember gets both back and runs ReadValue inside Fits, which turns a ConversionError into a
 * Misfit. ReadValue chooses by the member's type and calls itself for what lies inside, while one
 * shared path tells where it is.
 */
#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Error.h"

namespace orvanta {

// Reads a record whose writer may be newer than we are, like ReadFields, but what does not fit costs only itself: a
// field keeps its default, and an item is left out of its list. So is a null where a record should stand.
class LenientReader {
public:
    struct Misfit {
        std::string Path, Problem; // neither quotes what was read, except for names of entries
    };
    // Nothing here clears it, so a reader used for several records gathers the misfits of them
    // all.
    std::vector<Misfit> Misfits;

    template <class T> void Read(const Dictionary& from, T& record) {
        Target<T> target{record, *this};
        fields::Read(from, &target, readers<T>, KeyMatch::ThenIgnoringCase);
    }

private:
    template <class T> struct Target {
        T& Record;
        LenientReader& Reader;
    };
    template <class T, class D> static void ReadMember(const Value& from, void* place, KeyMatch) {
        // The cast holds because Read pairs a Target<T> with readers<T> of the same T.
        const auto& [record, reader] = *static_cast<Target<T>*>(place);
        reader.Fits(fields::KeyOf<D>(), [&] { reader.ReadValue(from, record.*D::pointer); });
    }
    template <class T, template <class...> class Members, class... D> static constexpr auto ReadersOf(Members<D...>) {
        // The middle function hands the target on unchanged, since ReadMember needs the reader as
        // well as the record.
        return std::array<fields::Reader, sizeof...(D)>{
            {{fields::KeyOf<D>(), [](void* target) { return target; }, &ReadMember<T, D>}...}};
    }
    template <class T> static constexpr auto readers = ReadersOf<T>(typename fields::Members<T>::type());

    // Adds one step to the path while `read` runs: item 2 of the field "items" has the path
    // "items/2". Only a ConversionError counts as a misfit; any other exception ends the whole
    // read.
    bool Fits(std::string_view step, const auto& read) {
        const size_t length = _path.size();
        _path.append(_path.empty() ? "" : "/").append(step);
        bool fits = true;
        try {
            read();
        } catch (const ConversionError& error) {
            Misfits.push_back({_path, error.Message()});
            fits = false;
        }
        _path.resize(length);
        return fits;
    }

    template <class M> void ReadValue(const Value& from, M& member) {
        if constexpr (fields::isOptional<M>) {
            // Read aside first, so that a failure leaves the member as it was.
            typename M::value_type read{};
            ReadValue(from, read);
            member = std::move(read);
        } else if constexpr (requires { FromValue(from, member); } || std::is_same_v<M, std::string> ||
                             std::is_same_v<M, Bytes>) {
            ReadField(from, member);
        } else if constexpr (fields::isRef<M>) {
            if constexpr (fields::isDescribed<typename M::element_type>) {
                auto made = New<typename M::element_type>();
                Read(fields::DictionaryOf(from), *made);
                member = std::move(made);
            } else {
                ReadField(from, member);
            }
        } else if constexpr (fields::Sequence<M>) {
            M items;
            int32_t place = 0;
            for (const Value& item : fields::ListOf(from)) {
                typename M::value_type read{};
                // The place counts items that are left out, too, so a misfit's path gives the
                // position in the source, not in the resulting list.
                if (ReadItem(std::to_string(place++), item, read)) items.push_back(std::move(read));
            }
            member = std::move(items);
        } else if constexpr (fields::Map<M>) {
            M items;
            for (const auto& [key, item] : fields::DictionaryOf(from)) {
                std::remove_const_t<decltype(items.begin()->first)> readKey{};
                decltype(items.begin()->second) read{};
                // A key that does not fit drops the entry before its item is read, so it costs one
                // misfit, not two.
                if (ReadItem(key, Value(key), readKey) && ReadItem(key, item, read))
                    fields::Put(items, std::move(readKey), std::move(read));
            }
            member = std::move(items);
        } else if constexpr (fields::isDescribed<M>) {
            // Filled in place: inner fields that do not fit keep what the member already had.
            Read(fields::DictionaryOf(from), member);
        } else {
            ReadField(from, member);
        }
    }

    template <class M> bool ReadItem(std::string_view name, const Value& item, M& read) {
        // A null is no misfit. It leaves a Ref out, but any other item stays with its default: for
        // numbers, 1 and null become 1 and 0.
        if (item.IsNone()) return !fields::isRef<M>;
        return Fits(name, [&] { ReadValue(item, read); });
    }

    std::string _path; // of what is being read
};

} // namespace orvanta
