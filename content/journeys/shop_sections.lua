-- situation: outpost
-- The shop's decorations have sections. The galactic port has its place in space, where the player is led.
wait_for_base()
local function open_page(category)
    tap("UIFormShopButton/Button")
    settle()
    tap("UIFormShop/#" .. category)
    settled_picture("shop_" .. category)
end
open_page("Decorations")
tap("UIFormShop/#Root")
settled_picture("section")
for _ = 1, 2 do
    tap("UIFormShop/#BackButton")
    settle()
end
tap("UIFormShop/#Close")
settle()

open_page("Specials")
tap("UIFormShop/#Root")
wait_for_space()
expect("the port", world("galactic_port", "data", "built"), 1)
wait_until_sent()
