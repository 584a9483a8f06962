/*
 * Tests the stock of mines and drones that a vehicle carries beside its gun: how it is counted,
 * refilled, selected and used. The constructor places the arsenal and the library, starts a server
 * with a client and spawns a vehicle whose SecondaryWeapon is the subject. A stock is one piece,
 * plus the item's own addition, plus what the vehicle adds for that family. GetItensCount speaks
 * of the selected stock, and the first item is selected to begin with.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Combat;

public class SecondaryWeaponTests : BattleTest
{
    /// <summary>
    /// Its weapon and type together name the stock. The last two values must arrive on the
    /// explosion of a laid mine.
    /// </summary>
    private static readonly ArtefactDefinition Mine = new()
    {
        id = "mine", artefactType = ArtefactType.TankMine, familyType = itemFamily.Mine, weapon = Weapon.TankShell, addCount = 2,
        addOnRangeInpact = 0.5f, addOnExplosionForce = 0.25f,
    };

    private static readonly ArtefactDefinition Drone = new()
    {
        id = "drone",
        artefactType = ArtefactType.Drone,
        familyType = itemFamily.Drone,
    };

    /// <summary>
    /// Has room for one more mine, so a stock holds 1 + 2 + 1 = 4. On a vehicle without this
    /// addition it holds 3.
    /// </summary>
    private static readonly TankTypeDefinition Vehicle = new() { addOnWeapons = [new("more mines", itemFamily.Mine, 1)] };

    private readonly SecondaryWeapon carried;

    public SecondaryWeaponTests()
    {
        Arsenal.Place();
        new SceneObject("artefacts").Add(new ArtefactLibrary { m_artefactDefinitions = new([Mine, Drone]) });
        Serve(withClient: true);
        carried = Spawn(o =>
        {
            // A kinematic body doesn't fall, which matters because most of these tests have no
            // ground.
            o.Add(new Body { IsKinematic = true });
            o.Add<LandVehicle>();
            o.Add<SecondaryWeapon>();
        }).Require<SecondaryWeapon>();
    }

    [Fact]
    public void Stocks_follow_the_slots_and_the_vehicles_room()
    {
        carried.AddSecondaryWeapon(Vehicle, [Mine, Drone]);
        Assert.Equal(
            new ArtefactCount(ArtefactType.TankMine, Weapon.TankShell, 4, 4),
            carried.GetByTypeSecondaryWeapons(ArtefactType.TankMine));
        Assert.Equal(1, carried.GetByTypeSecondaryWeapons(ArtefactType.Drone).Count);

        // A second item of the same kind adds its mines to the stock, but doesn't raise the number to which the stock is
        // refilled.
        carried.AddSecondaryWeapon(Vehicle, [Mine]);
        // The second item brings just its own 2 mines, 4 + 2 = 6, without the basic piece or the
        // vehicle's addition.
        Assert.Equal((6, 4), (carried.GetItensCount(), carried.GetByTypeSecondaryWeapons(ArtefactType.TankMine).MaxNum));
        carried.SetItensCount(Weapon.TankShell, ArtefactType.TankMine, 1);
        // Refilling the drones must leave the single mine alone. The call without a type then
        // refills the mines to 4, not to the 6 that were there before.
        carried.RestoreCountSecondaryWeapons(ArtefactType.Drone);
        Assert.Equal(1, carried.GetItensCount());
        carried.RestoreCountSecondaryWeapons();
        Assert.Equal(4, carried.GetItensCount());
    }

    [Theory]
    [InlineData(4, 3)]
    [InlineData(1, 0)]
    [InlineData(0, 0)]
    public void Used_equipment_stays_used_when_the_slots_change(int before, int after)
    {
        carried.AddSecondaryWeapon(Vehicle, [Mine, Drone]);
        carried.SetItensCount(Weapon.TankShell, ArtefactType.TankMine, before);
        // The drone is selected before the change. The last check reads its count of 1, so the
        // selection must survive the change too.
        carried.SelectNextSecondaryWeapon();
        // The new vehicle has room for 3 mines, from which those already used are taken: 4 left
        // means none used and gives 3, while 1 left means 3 used and gives 0. With 4 used the
        // result would be -1, which is held at 0.
        carried.ChangeSecondaryWeapon(new TankTypeDefinition(), [Mine, Drone]);
        Assert.Equal(after, carried.GetByTypeSecondaryWeapons(ArtefactType.TankMine).Count);
        Assert.Equal(1, carried.GetItensCount());
    }

    [Fact]
    public void The_next_owner_of_a_vehicle_from_the_pool_has_full_stocks()
    {
        carried.AddSecondaryWeapon(Vehicle, [Mine]);
        carried.SetItensCount(Weapon.TankShell, ArtefactType.TankMine, 0);
        // The vehicle leaves the network without being destroyed, as when it goes back to a pool.
        // The same object is then switched on and spawned again, and neither its empty stock nor
        // its old items may carry over.
        Util.RemoveNetworkInstance(carried.Object, pDestroy: false);
        carried.Object.Active = true;
        NetServer.Spawn(carried.Object);
        carried.AddSecondaryWeapon(Vehicle, [Mine]);
        Assert.Equal(4, carried.GetItensCount());
    }

    [Fact]
    public void The_selection_starts_over_after_the_last_weapon()
    {
        var changes = 0;
        carried.onChangeSecondaryWeapon += () => changes++;
        // With nothing carried, this must neither fail nor raise the event.
        carried.SelectNextSecondaryWeapon();
        Assert.False(carried.Laucher());
        carried.AddSecondaryWeapon(Vehicle, [Mine, Drone]);
        carried.SelectNextSecondaryWeapon();
        Assert.Equal(1, carried.GetItensCount());
        carried.SelectNextSecondaryWeapon();
        Assert.Equal(4, carried.GetItensCount());
        carried.SelectPriorSecondaryWeapon();
        Assert.Equal(1, carried.GetItensCount());
        carried.SelectSecondaryWeapon(ArtefactType.TankMine);
        carried.SelectSecondaryWeapon(ArtefactType.Radar);
        // Four selections changed something: two forward, one back and one by type. The radar
        // isn't carried, so asking for it keeps the mines and raises no event.
        Assert.Equal((4, 4), (carried.GetItensCount(), changes));
    }

    [Fact]
    public void A_mine_is_laid_behind_the_vehicle_if_there_is_ground()
    {
        carried.AddSecondaryWeapon(Vehicle, [Mine]);
        // Without ground the launch fails and must not cost a mine. That is why 3 of 4 remain
        // after the successful one.
        Assert.False(carried.Laucher());
        // The box is 2 high with its centre at -1, so its surface lies at 0, where the mine must
        // rest.
        var ground = new SceneObject("ground") { Layer = GameLayers.Ground, Position = new Vector3(0, -1, 0) };
        ground.Add(new BoxCollider { Size = new Vector3(20, 2, 20) });
        GameLoop.Step();
        Assert.True(carried.Laucher());
        Assert.Equal(3, carried.GetItensCount());
        var mine = Scenes.FindFirst<Explosion>()!;
        Assert.True(mine.Position.Z < -1 && mine.Position.Y == 0);
        Assert.Equal((0.5f, 0.25f, true), (mine.addOnRange, mine.addOnExplosion, mine.canHit));
        Assert.Equal((carried.Object, carried.Object), (mine.owner, mine.computerKills));
        Assert.NotEqual(NetObject.None, mine.NetId);
    }
}
