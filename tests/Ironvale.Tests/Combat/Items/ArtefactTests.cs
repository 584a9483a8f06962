/*
 * Checks what happens when equipment is placed for an owner: how many pieces may stand, which is
 * given up, and which upgrades arrive. Some tests place sentries directly through Place. Others
 * write an ArtefactRequest to bytes and hand them to the library as the server would read them,
 * which also covers writing and reading. What was placed for a slot is then looked up in the
 * library under the owner's network id.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Shields;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Tests.Combat.Items;

/// <summary>
/// Limits and upgrades of placed equipment. The sentries of these tests are equipment of which an owner can have two.
/// </summary>
public class ArtefactTests : BattleTest
{
    /// <summary>
    /// The vehicle that places the equipment, made anew for each test.
    /// </summary>
    private readonly SceneObject owner;

    public ArtefactTests()
    {
        Sentry.PlaceLibrary();
        Serve();
        owner = Rover.Place(Vector3.Zero);
    }

    /// <summary>
    /// The third sentry exceeds the limit of two, and the lowest orderRemove goes, here 1. The
    /// sentry of order 0 stays because it belongs to somebody else. When 4 joins 5 and 3, the 3
    /// goes although it is newer than the 5, so age doesn't matter.
    /// </summary>
    [Fact]
    public void An_owner_who_places_too_many_loses_the_least_valuable()
    {
        var worn = Place(order: 1);
        var fresh = Place(order: 5);
        var others = Place(order: 0, Rover.Place(new(20, 0, 0)));
        var last = Place(order: 3);
        Assert.Equal([true, false, false, false], new[] { worn, fresh, last, others }.Select(static one => one.IsDeath()));
        Place(order: 4);
        Assert.Equal((false, true), (fresh.IsDeath(), last.IsDeath()));
    }

    /// <summary>
    /// One piece is made plus the extra ones, but no more than there are places: 1 + 2 = 3 with
    /// three places, and 1 with a single place. With justOne the extra ones are left out.
    /// </summary>
    [Theory]
    [InlineData(false, 2, 3, 3)]
    [InlineData(false, 2, 1, 1)]
    [InlineData(true, 2, 3, 1)]
    [InlineData(false, 0, 3, 1)]
    public void A_request_places_as_much_as_it_asks_for_and_has_places_for(bool justOne, byte extra, int places, int made)
    {
        var request = new NetWriter();
        var addOns = new ArtefactAddOns(0.5f, 0, 0, 0, 0, 0.25f);
        new ArtefactRequest(
            owner.Require<NetObject>().NetId, Sentry.Kind, extra, addOns,
            [.. Enumerable.Range(1, places).Select(x => (new Vector3(x, 0, 0), Quaternion.Identity))], BySlot: true)
            .Write(request);
        Assert.True(ArtefactLibrary.RemoteInstantiateOwnerItenArtefact(new NetReader(request.ToArray()), justOne, sender: null));

        var sentries = Scenes.FindAll<Sentry>();
        Assert.Equal(Enumerable.Range(1, made).Select(x => new Vector3(x, 0, 0)), sentries.Select(one => one.Position));
        // The upgrades are kept beside the base values and not worked into them: the range stays
        // 12 with an add-on of 0.25, and the armour stays 30 with 0.5.
        Assert.All(sentries, one => Assert.Equal(
            (owner, 12, 0.25f, 30, 0.5f),
            (one.owner, one.RangeView, one.addOnRangeView, one.Object.Require<HealthCustom>().armor,
                one.Object.Require<HealthCustom>().addOnArmor)));
        Assert.Equal(
            sentries.Select(one => one.Object),
            ArtefactLibrary.GetAutoCreateInstancesSlot(owner.Require<NetObject>().NetId, false)!.Select(one => one.instance));
    }

    [Fact]
    public void An_owner_can_place_another_piece_of_equipment_for_one_that_was_lost()
    {
        var request = new NetWriter();
        new ArtefactRequest(
            owner.Require<NetObject>().NetId, ArtefactType.droneInitial, 0, default, [(new(3, 0, 0), Quaternion.Identity)],
            BySlot: true).Write(request);
        ArtefactLibrary.RemoteInstantiateOwnerItenArtefact(new NetReader(request.ToArray()), pOneCount: false, sender: null);
        var made = ArtefactLibrary.GetAutoCreateInstancesSlot(owner.Require<NetObject>().NetId, false)!;
        Util.RemoveNetworkInstance(Assert.Single(made).instance);
        // The list was fetched before the removal and isn't fetched again, so the library has to
        // take the lost piece out of this very list. A leftover entry would still count as placed.
        Assert.Empty(made);
    }

    [Fact]
    public void A_drone_gets_the_upgrades_that_its_owner_asks_for()
    {
        // Six different values, so that two upgrades that were swapped on the way would show. They
        // are sums of eighths, which a float holds exactly, so they can be compared without a
        // tolerance.
        var upgrades = new ArtefactAddOns(0.125f, 0.625f, 0.75f, 0.375f, 0.5f, 0.25f);
        var request = new NetWriter();
        new ArtefactRequest(
            owner.Require<NetObject>().NetId, ArtefactType.droneInitial, 0, upgrades, [(new(3, 0, 0), Quaternion.Identity)],
            BySlot: false).Write(request);
        ArtefactLibrary.RemoteInstantiateOwnerItenArtefact(new NetReader(request.ToArray()), pOneCount: false, sender: null);
        var drone = Scenes.FindFirst<Heli>()!;
        var gun = drone.Object.Require<Shooting>();
        Assert.Equal(
            [0.125f, 0.625f, 0.75f, 0.375f, 0.5f, 0.25f],
            [
                drone.Object.Require<HealthCustom>().addOnArmor, gun.addOnExplosion, gun.addMaxLaunchForce, gun.addFiresPerSecond,
                drone.addOnSpeed, drone.Object.Require<Lookout>().addOnRangeView,
            ]);
    }

    [Fact]
    public void Equipment_that_only_its_owner_sees_is_made_at_once_without_the_server()
    {
        // The vehicle has a shield of its own, which it keeps without the generator.
        owner.Require<HealthCustom>().defaultShieldLevel = 20;
        ArtefactLibrary.InstantiateOwnerItenArtefact(
            new NonConsumableItem { artefactType = ArtefactType.ShieldAutoRegeneration }, owner.Require<HealthCustom>(), [],
            [], pBySlot: true);
        // Found without a single step of the game loop, so the generator has to be made within the
        // call itself.
        var generator = Scenes.FindFirst<OwnerShieldAutoRegeneration>()!;
        Assert.Equal((owner, 60), (generator.owner, owner.Require<HealthCustom>().defaultShieldLevel));
        Assert.Equal(
            generator.Object,
            ArtefactLibrary.GetAutoCreateInstancesSlot(owner.Require<NetObject>().NetId, false)!.Single().instance);
        // Taking the generator away has to undo its effect: the shield goes from 60 back to the
        // vehicle's own 20, not to 0.
        ArtefactLibrary.RemoveRemoteGameObjcet(generator.Object);
        Assert.Equal(20, owner.Require<HealthCustom>().defaultShieldLevel);
    }

    /// <summary>
    /// Only two of the five slots yield something. The empty slot, the item marked autoCreateFrefab
    /// and the consumable are left out, while an item without a type comes through as none. The
    /// range is already upgraded here: 12 * 1.5 = 18.
    /// </summary>
    [Fact]
    public void A_vehicle_places_what_its_slots_hold_with_their_upgrades()
    {
        IItemUpgrade?[] slots =
        [
            new NonConsumableItem { artefactType = Sentry.Kind, addOnRangeView = 0.5f, addCount = 2 },
            null,
            new NonConsumableItem { artefactType = ArtefactType.ShieldAutoRegeneration, autoCreateFrefab = true },
            new NonConsumableItem(),
            new ConsumableItem { artefactType = ArtefactType.Radar },
        ];
        Assert.Equal(
            [(Sentry.Kind, 18f, 2), (ArtefactType.none, 0, 0)],
            ArtefactLibrary.Instance!.GetArtefactInSlot(slots).Select(one => (one.artefactType, one.rangeView, one.addCount)));
    }

    /// <summary>
    /// Goes around the requests and their counting of places. Order and type are set before the
    /// sentry gets its leader, because they decide which piece an owner with too many loses.
    /// </summary>
    private HealthCustom Place(float order, SceneObject? of = null)
    {
        var sentry = Pool.Take(Sentry.Template).Require<Sentry>();
        sentry.orderRemove = order;
        sentry.Object.Require<artefactUnit>().artefactType = Sentry.Kind;
        NetServer.Spawn(sentry.Object);
        sentry.SetLeader(of ?? owner);
        return sentry.Object.Require<HealthCustom>();
    }
}
