-- situation: veteran
-- The veteran reads the cards of all that stands on his base, and of every unit and perk at its first and last level.
wait_for_base()

local seen = {}
for id = 1, new_id() - 1 do
    local class = class_of(world("map", id, "code"))
    for _, upgrade in ipairs(seen[class] and {} or { false, true }) do
        if open_building_card(id, upgrade) then
            read_card(class .. (upgrade and "_upgrade" or "_info"))
            close_card()
        end
    end
    seen[class] = true
end

local code = next_unit_with_card(0)
while code ~= 0 do
    open_unit_card(code)
    read_card("unit_" .. code)
    close_card()
    code = next_unit_with_card(code)
end
