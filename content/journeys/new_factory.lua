-- situation: workshop
-- A factory that the player buys belongs to his army as soon as it stands: there is more room, and it makes units.
wait_for_base()
local function army() return text_of("UIFormUnitsLimit/#Army/Count") end
local room = world("user", "limits", "units")
expect("the army", army(), room .. "/" .. room)

tap("UIFormShopButton/Button")
tap("UIFormShop/#Army")
settle()
tap("UIFormShop/#50100/Root")
wait_until("the new factory", function() return world("user", "buildings", 50100) == 3 end)
local factory
for id = 1, new_id() do
    if world("map", id, "code") == 50101 then factory = id end
end
finish(factory)
local more = world("user", "limits", "units")
wait_until("more room in the army", function() return army() == room .. "/" .. more end)

command("order", factory, { unit_class_id = 100 })
finish(factory)
wait_until("its first marine", function() return army() == room + 1 .. "/" .. more end)
settled_picture("new_factory")
wait_until_sent()
