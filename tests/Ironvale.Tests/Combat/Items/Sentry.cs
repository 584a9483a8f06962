/*
 * Provides equipment for tests in which artefacts are placed, owned and counted. PlaceLibrary puts
 * a library into the scene that ties Kind to Template, and a sentry made from that template gets
 * its owner through SetLeader, which then has the library check the leader's count.
 */
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Items;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Tests.Combat.Items;

/// <summary>A piece of equipment that stands where it was placed and does nothing.</summary>
internal sealed class Sentry : Component, IOwner, IOrderReplace, IRangeView
{
    public const ArtefactType Kind = ArtefactType.MgStand;

    public static readonly Template Template = new("test sentry", static o =>
    {
        o.Add<NetObject>();
        o.Add<HealthCustom>();
        o.Add<artefactUnit>();
        o.Add<Sentry>();
        o.Add<dummyEntity>();
    });

    public SceneObject? owner { get; private set; }

    public float orderRemove { get; set; }

    public float RangeView { get; set; }

    public float addOnRangeView { get; set; }

    /// <summary>
    /// The limit of 2 lets a test reach it with few objects. The other two entries set just a type
    /// and a template, so their remaining values are the defaults.
    /// </summary>
    public static void PlaceLibrary() => new SceneObject("artefacts").Add(new ArtefactLibrary
    {
        m_artefactDefinitions = new(
        [
            new ArtefactDefinition
            {
                artefactType = Kind,
                rangeView = 12,
                armor = 30,
                maxPerItem = 2,
                GameObjectPrefab = Template,
            },
            new ArtefactDefinition
            {
                artefactType = ArtefactType.ShieldAutoRegeneration,
                GameObjectPrefab = ShieldRegenerator.Template,
            },
            new ArtefactDefinition { artefactType = ArtefactType.droneInitial, GameObjectPrefab = Drones.Scout },
        ]),
    });

    public void SetLeader(SceneObject? leader)
    {
        // The owner is stored first, so that this sentry already carries it when the library
        // checks the count.
        owner = leader;
        ArtefactLibrary.CheckCountInstance(leader);
    }
}
