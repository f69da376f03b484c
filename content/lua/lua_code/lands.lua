-- Lands. The world holds one's state, whether the base stands on it, and when its trial ends.

local UNAVAILABLE, DEMO, AVAILABLE = 0, 1, 2
local none = "default"

local function lands()
    local ids = {}
    for id in pairs(global_config.AsteroidSkins) do ids[#ids + 1] = id end
    table.sort(ids, function(a, b) return record("AsteroidSkins", a).sort < record("AsteroidSkins", b).sort end)
    return ids
end

local function current() return sortedKeys(model_get_part("user", "asteroid_skin"))[1] or none end

local function stateOf(id) return id == none and AVAILABLE or world.get("asteroid_skins", id, "state") end

local function isTried(id) return world.get("asteroid_skins", id, "available_till") > 0 end

local function mayUse(id, at)
    return stateOf(id) == AVAILABLE
        or stateOf(id) == DEMO and at < world.get("asteroid_skins", id, "available_till")
end

function zo.getAsteroidSkinPrefab(_, question)
    local skin = record("AsteroidSkins", question.skinId)
    return { Path = skin and skin.Path or "default_base", Environment = skin and skin.Environment or "mars" }
end

local function button(key, isVisible, style)
    return { Text = { Key = key }, IsVisible = isVisible, Style = style or "Green" }
end

function zo.getAsteroidSkins(_, question)
    local shown = {}
    for _, id in ipairs(lands()) do
        local skin, isCurrent, state = record("AsteroidSkins", id), id == current(), stateOf(id)
        local refusal = needsCenter(skin)
        local runs = state == DEMO and mayUse(id, question.time)
        shown[#shown + 1] = {
            SkinId = id, State = state, SkinName = { Key = skin.NameKey }, Icon = skin.NameKey, IsActive = isCurrent,
            ActiveText = { Key = "land_in_use" }, CanShowPreview = not isCurrent,
            LockedReason = refusal and { Format = "land_needs_center", Values = { tostring(refusal.expected) } } or nil,
            DemoCooldownText = runs and
                { Value = "#@" .. world.get("asteroid_skins", id, "available_till") .. "##" } or nil,
            SetButton = button("land_set", state == AVAILABLE and not isCurrent and not refusal),
            SetDemoButton = button("land_set", runs and not isCurrent),
            TryDemoButton = button("land_try", state == UNAVAILABLE and not isTried(id) and not refusal, "Blue")
        }
    end
    return { Skins = shown }
end

function zo.getDemoInfoModel(_, question)
    local name = record("AsteroidSkins", question.skinId).NameKey
    return { Title = { Key = name }, Description = { Key = "land_trial" }, Icon = name, ShowSale = false,
             CancelButton = button("ds_cancel", true, "Slate"), DemoButton = button("land_try", true),
             BuyButton = button("ds_buy", false) }
end

-- Without a land the base stands on its own again, and a trial that has run out is over.
function rules.setLand(_, command)
    local id, former = command.skinId or none, current()
    if not record("AsteroidSkins", id) or not mayUse(id, command.at) then return { code = "bad action" } end
    if former ~= none then
        model_remove_key(true, "user", "asteroid_skin", former)
        world.set("asteroid_skins", former, "active", 0)
        local hasExpired = stateOf(former) == DEMO and not mayUse(former, command.at)
        if hasExpired then world.set("asteroid_skins", former, "state", UNAVAILABLE) end
    end
    if id == none then return end
    world.set("user", "asteroid_skin", id, 1)
    world.set("asteroid_skins", id, "active", 1)
end

function rules.tryLand(_, command)
    local id = command.skinId
    local skin = record("AsteroidSkins", id)
    if not skin or stateOf(id) ~= UNAVAILABLE or isTried(id) then return { code = "bad action" } end
    world.update("asteroid_skins", id, { state = DEMO, available_till = command.at + skin.trial })
    return needsCenter(skin)
end
