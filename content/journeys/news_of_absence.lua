-- situation: brood
-- What his Command Centre and his genetic laboratory bring while he is away is shown as if he had stayed at home.
-- cannot bear work: it counts levels
leave_open("UIFormOpenObjectEffect")
wait_for_base()
local center, laboratory = object_of(40100), object_of(45000)
local function grow(building, seconds)
    expect("an upgrade", run_command("upgrade_by_itself", 0, { building = building, seconds = seconds }), "")
end
while center_level() < 11 do
    grow(center, 1)
    wait_until("the next level", function() return world("map", center, "state") == 2 end, 20)
end
grow(center, 600)
grow(laboratory, 600)
be_away(900)

local window, is_shown = "UIFormOpenObjectEffect", {}
wait_until("a new cannon and a new creature", function()
    for _, name in ipairs({ "New cannon!", "Soobek" }) do
        is_shown[name] = is_shown[name] or texts_of(window):find(name, 1, true)
    end
    if hindrance(window .. "/#Next") == "" then tap(window .. "/#Next") end
    return is_shown["New cannon!"] and is_shown["Soobek"]
end)
