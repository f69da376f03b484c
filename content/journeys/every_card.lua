-- situation: veteran
-- The veteran reads the cards of all that stands on his base, and of every unit and perk, at their first and last level.
-- cannot bear levels: its cards open by themselves, and a poster would take the tap on "Close"
-- cannot bear research: the card of a building closes when research begins there
wait_for_base()

local function read_rows(name)
    read_card(name)
    expect("the empty rows of " .. name, empty_rows(), "")
    close_card()
end

local seen = {}
for id = 1, new_id() - 1 do
    local own = world("map", id, "code")
    local class = class_of(own)
    if own ~= 0 and not seen[class] then
        seen[class] = true
        local first, last = code_at_end(id, false), code_at_end(id, true)
        for place, code in ipairs(first == last and { own } or { first, last }) do
            pretend_code(id, code)
            for _, upgrade in ipairs({ false, true }) do
                if open_building_card(id, upgrade) then
                    read_rows(class .. (upgrade and "_upgrade" or "_info") .. (place > 1 and "_last" or ""))
                end
            end
        end
        pretend_code(id, own)
    end
end

local laboratory, fly = object_of(70100), 3750 -- Nothing leads to the fly's card: its mother's tells of it.
local code = next_unit_with_card(0)
while code ~= 0 do
    if code // 10 * 10 ~= fly then
        open_unit_card(code, 0)
        read_rows("unit_" .. code)
        if open_unit_card(code, laboratory) then read_rows("unit_" .. code .. "_upgrade") end
    end
    code = next_unit_with_card(code)
end
