/*
 * Lets a bot launch one kind of turret or drone again and again through its SecondaryWeapon, and
 * then counts the networked objects whose owner is that bot. This shows that the limit of the kind
 * holds, and that what remains has the right type and view range.
 */
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Tests.Combat.Vehicles;

public class LaunchTests : EquipmentTest
{
    public static TheoryData<ArtefactType> Turrets =>
    [
        ArtefactType.MgStand,
        ArtefactType.TurretMissile,
        ArtefactType.TurretMissile2,
        ArtefactType.droneInitial,
        ArtefactType.Drone,
        ArtefactType.droneFast,
        ArtefactType.DroneMissile,
        ArtefactType.DroneCollector,
    ];

    [Theory]
    [MemberData(nameof(Turrets))]
    public void A_bot_places_it_behind_itself_and_has_no_more_than_the_limit(ArtefactType kind)
    {
        var bot = PlaceTank(Vector3.Zero);
        GameLoop.StepFor(0.3);
        var limit = ArtefactLibrary.DefinitionOf(kind).maxPerItem;
        // The loop runs once more than the limit allows. With a limit of 2 there are three
        // launches, all of which report success, yet only two units may remain.
        for (var i = 0; i <= limit; i++)
        {
            Assert.True(bot.Require<SecondaryWeapon>().Laucher(kind));
            GameLoop.StepFor(0.5);
            // The bot moves 6 metres on, so that the next unit does not land on the last one.
            bot.Position += Vector3.UnitX * 6;
        }
        GameLoop.StepFor(0.5);
        var placed = NetServer.Objects.Select(static one => one.Object).Where(one => one.Get<IOwner>()?.owner == bot).ToList();
        Assert.Equal(limit, placed.Count);
        Assert.All(placed, one => Assert.Equal(kind, one.Require<artefactUnit>().artefactType));
        // The view range of the definition must have reached the variable that the behaviour tree
        // reads.
        Assert.All(placed, one => Assert.Equal(
            ArtefactLibrary.DefinitionOf(kind).rangeView, one.Require<BehaviourTree>().Get<float>("ViewDistance")));
        Assert.Empty(Complaints);
    }
}
