-- situation: veteran
-- Ranks, hall of fame, squad, member, and from him the same windows again: each answers for itself and closes alone.
local function member(name) -- His profile, from the squad's window.
    wait_for_object("UIFormSquadInfo/=" .. name)
    settle()
    tap_spot(place_of("UIFormSquadInfo/#MenuButton").x, place_of("UIFormSquadInfo/=" .. name).y)
    pass(1)
    tap("UIFormSquadInfo/=Profile")
    wait_until("his profile", function() return text_of("UIFormUserProfile/#PlayerNameCounter") == name end, 10)
end
local function expect_loyalty_of(name)
    settle()
    tap("UIFormUserProfile/#LoyaltyInfoButton")
    wait_for_object("UIFormInvariantContentGui")
    local told = texts_of("UIFormInvariantContentGui")
    tap("UIFormInvariantContentGui/#Close")
    settle()
    expect("whose profile it still is", text_of("UIFormUserProfile/#PlayerNameCounter"), name)
    return told
end

wait_for_map()
tap("UIFormRanksButton/#Button")
tap("HallOfFame")
tap("UIFormHallOfFame/#Squad")
member("Belek")
local first = expect_loyalty_of("Belek")
tap("UIFormUserProfile/=Squads")
tap("HallOfFame")
tap("UIFormHallOfFame/#Squad")
member("Belora")
expect("whether each has a part of his own", expect_loyalty_of("Belora") ~= first, true)

-- The way back.
for _, form in ipairs({ "UserProfile", "SquadInfo", "HallOfFame", "Top" }) do tap("UIForm" .. form .. "/#Close") end
settle()
expect("whose profile lies below", text_of("UIFormUserProfile/#PlayerNameCounter"), "Belek")
for _, form in ipairs({ "UserProfile", "SquadInfo", "HallOfFame", "Top" }) do tap("UIForm" .. form .. "/#Close") end
for _, form in ipairs({ "UserProfile", "SquadInfo", "HallOfFame", "Top" }) do wait_until_closed("UIForm" .. form) end
