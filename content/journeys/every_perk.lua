-- situation: veteran
-- The veteran looks at each of his heroes in every skin, and each time reads the card of what the hero can do.
wait_for_base()

local skins = {
    [46200] = { 6000, 3101, 3201, 3301, 3401, 3501 },
    [46300] = { 6100, 3601, 3701, 3801, 3901, 4001, 4101 },
    [46400] = { 6200, 4201, 4301, 4401, 4501, 4601 },
    [46500] = { 6300, 4701, 4801, 4901, 5001, 5101 },
    [46100] = { 9200, 5301, 5401, 5501, 5601 },
}
local function read_perk(name)
    tap(card .. "/#UnderFieldsInfoButton")
    wait_frames(20)
    picture("perk_" .. name)
    expect("the empty rows of the perk of " .. name, empty_rows(), "")
    close_card()
end

for pad, codes in pairs(skins) do
    open_building_card(object_of(pad), true)
    wait_for_object(card)
    read_perk(pad)
    for _, code in ipairs(codes) do
        open_building_card(object_of(pad), false)
        wait_for_object(card)
        wait_frames(20)
        tap(card .. "/#SkinsHolder/Content/" .. code)
        wait_frames(15)
        expect("the empty rows of " .. code, empty_rows(), "")
        read_perk(code)
    end
end
