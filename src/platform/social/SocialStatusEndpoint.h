#pragma once

#include "engine/base/tasks/Task.h"
#include "platform/social/Social.h"

namespace orvanta {

class SocialStatusUser : public RefCounted {
public:
    std::string uid, name;
    bool force = false;
};

class SocialStatusResponse : public RefCounted {
public:
    std::string action; // "true", "list"
    std::vector<Ref<SocialStatusUser>> users;
};

struct SocialStatusAnswer {
    Ref<SocialStatusResponse> Response; // none without an answer
};

class SocialStatusEndpoint {
public:
    Task<SocialStatusAnswer> SendSocialStatus(Ref<User> user);
};

} // namespace orvanta
