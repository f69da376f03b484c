#pragma once

namespace orvanta {

class LibModel;

class ZoIdUrlProvider { // the addresses of the maker's account pages
public:
    static constexpr std::string_view ZoIdOpenStoreParamName = "redirect_to_game_store", ZoIdOpenStoreValue = "1";
    explicit ZoIdUrlProvider(LibModel& libModel) : _libModel(libModel) {}
    std::string GetZoIdStoreUrl() const; // "" while the server has named no address

private:
    LibModel& _libModel;
};

} // namespace orvanta
