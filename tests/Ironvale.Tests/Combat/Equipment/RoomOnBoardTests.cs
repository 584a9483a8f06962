/*
 * Plays an online match between two devices that fit out the same large vehicle but join with
 * different ones. The armorcar takes one piece on board and the beaver two, and each device also
 * holds the equipment that belongs to its own player.
 */
using Ironvale.Combat.Shields;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat.Equipment;

public class RoomOnBoardTests : MatchWorld
{
    [Fact]
    public void In_an_online_match_each_vehicle_carries_the_first_pieces_that_it_has_room_for()
    {
        alice.Do(() => Depot.FitLargeVehicle());
        bob.Do(() => Depot.FitLargeVehicle());
        Meet("FreeForAll");
        Join(alice, "Alice", 0, "armorcar");
        Join(bob, "Bob", 1, "beaver");
        AwaitBattle();
        StepFor(1);
        Assert.Equal(
            ("TankMine", "EnemyFinder of Alice"), alice.Get(() => ValueTuple.Create(Depot.OnBoard, Depot.OnThisDevice())));
        Assert.Equal(
            ("TankMine, MgStand", "EnemyFinder of Bob, OwnerRadar of Bob, OwnerShieldAutoRegeneration of Bob"),
            bob.Get(() => ValueTuple.Create(Depot.OnBoard, Depot.OnThisDevice())));
    }
}
