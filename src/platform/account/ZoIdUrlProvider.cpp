/*
 * Builds the store address by adding one query parameter to the account address in LibModel, and
 * registers the provider as a service.
 */
#include "platform/account/ZoIdUrlProvider.h"

#include "core/collections/Extentions.h"
#include "core/log/zoLog.h"
#include "engine/base/Container.h"
#include "model/world/LibModel.h"

namespace orvanta {

std::string ZoIdUrlProvider::GetZoIdStoreUrl() const {
    if (!_libModel.ZoIdUrl.empty())
        return Extentions::AddQueryParameter(_libModel.ZoIdUrl, ZoIdOpenStoreParamName, ZoIdOpenStoreValue);
    zoLog::Warn(this, "GetZoIdStoreUrl -> string.IsNullOrEmpty(zoIdUrl)");
    return {};
}

static const RegisteredService<ZoIdUrlProvider> service;

} // namespace orvanta
