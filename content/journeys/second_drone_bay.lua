-- situation: workshop
-- The second drone bay costs more than the first: the shop, the button that places it and his purse agree on that.
wait_for_base()
local function numbers(name) return (texts_of(name):gsub("[^%d|]", "")) end

tap("UIFormShopButton/Button")
tap("UIFormShop/#Drones")
settle()
local on_the_card = numbers("UIFormShop/#80100/Root"):match("%d+$")
tap("UIFormShop/#80100/Root")
wait_for_object("80100_accept")
settled_picture("second_drone_bay")
local price, minerals = numbers("80100_accept"):match("%d+"), has("minerals")
expect("the price on the button", price, on_the_card)
tap("80100_accept")
expect_soon("his minerals", function() return has("minerals") end, minerals - tonumber(price))
wait_until_sent()
