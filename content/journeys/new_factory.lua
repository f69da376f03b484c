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

-- Its window is open while it reaches the next level.
local center
for id = 1, new_id() - 1 do
    if class_of(world("map", id, "code")) == 51100 and world("map", id, "factory_id") == factory then center = id end
end
take_action(50100, "order", factory)
local lock = "UIFormOrderUnits/=Needs a level 2 Factory"
wait_for_object(lock)
command("upgrade", center, {})
finish(center)
expect_soon("whether it still waits for that level", function() return sees(lock) end, false)
wait_until_sent()
