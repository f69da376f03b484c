#include "engine/base/Symbols.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <elf.h>
#include <link.h>

namespace orvanta {
namespace {

// The program's own functions are not among its dynamic symbols: their names stand in the file's symbol table.
class SymbolTable {
public:
    SymbolTable() {
        std::ifstream file("/proc/self/exe", std::ios::binary);
        Elf64_Ehdr header{};
        if (!Read(file, 0, &header, 1) || std::memcmp(header.e_ident, ELFMAG, SELFMAG) != 0) return;
        std::vector<Elf64_Shdr> sections(header.e_shnum);
        if (!Read(file, header.e_shoff, sections.data(), sections.size())) return;
        for (const Elf64_Shdr& section : sections) {
            if (section.sh_type != SHT_SYMTAB || section.sh_link >= sections.size()) continue;
            std::vector<Elf64_Sym> symbols(section.sh_size / sizeof(Elf64_Sym));
            _names.resize(sections[section.sh_link].sh_size);
            if (!Read(file, section.sh_offset, symbols.data(), symbols.size()) ||
                !Read(file, sections[section.sh_link].sh_offset, _names.data(), _names.size()))
                return;
            for (const Elf64_Sym& symbol : symbols) {
                if (ELF64_ST_TYPE(symbol.st_info) == STT_FUNC && symbol.st_size > 0 && symbol.st_name < _names.size())
                    _functions.push_back({symbol.st_value, symbol.st_size, symbol.st_name});
            }
        }
        std::sort(_functions.begin(), _functions.end(), [](auto& a, auto& b) { return a.start < b.start; });
        dl_iterate_phdr(
            [](dl_phdr_info* info, size_t, void* base) {
                *static_cast<uintptr_t*>(base) = info->dlpi_addr; // the program itself comes first
                return 1;
            },
            &_base);
    }

    const char* NameAt(uintptr_t place) const {
        place -= _base;
        auto next = std::upper_bound(_functions.begin(), _functions.end(), place,
                                     [](uintptr_t at, const Function& function) { return at < function.start; });
        if (next == _functions.begin()) return nullptr;
        const Function& function = *--next;
        return place < function.start + function.size ? _names.data() + function.name : nullptr;
    }

private:
    struct Function {
        uintptr_t start, size;
        uint32_t name;
    };
    template <class T> static bool Read(std::ifstream& file, size_t offset, T* to, size_t count) {
        file.seekg(static_cast<std::streamoff>(offset));
        return !!file.read(reinterpret_cast<char*>(to), static_cast<std::streamsize>(count * sizeof(T)));
    }

    std::vector<Function> _functions;
    std::vector<char> _names;
    uintptr_t _base = 0;
};

} // namespace

std::string FunctionAt(const void* place) {
    static const SymbolTable& table = *new SymbolTable; // errors are written until the very end of the program
    const char* name = table.NameAt(reinterpret_cast<uintptr_t>(place) - 1); // a return address lies behind its call
    Dl_info info;
    if (!name && dladdr(place, &info)) name = info.dli_sname;
    if (!name) return {};
    std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(name, nullptr, nullptr, nullptr), std::free);
    return text ? text.get() : name;
}

} // namespace orvanta
