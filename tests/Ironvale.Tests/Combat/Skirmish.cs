using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Combat;

/// <summary>
/// A fight between guns that stand still, each owned by a client or by the server. The methods run on the devices of a match,
/// which are simulated in one test.
/// </summary>
internal static class Skirmish
{
    public static readonly Template Fighter = new("fighter", o =>
    {
        o.Layer = GameLayers.Players;
        Gunnery.Build(o);
        o.Require<Body>().IsKinematic = true;
        o.Add(new BoxCollider { Centre = Vector3.UnitY * 0.5f, Size = new Vector3(2, 1, 2) });
        o.Add<HealthCustom>();
        o.Add<AutoFire>();
        o.Add<SecondaryWeapon>();
    });

    /// <summary>
    /// A launcher with five missiles. Up to three are visible on it, and it loads the rest some time after these are fired.
    /// </summary>
    public static readonly Template Launcher = new("launcher", static o =>
    {
        Gunnery.Build(o);
        var gun = o.Require<Shooting>();
        gun.fireTransform = null;
        gun.m_ReloadTime = 0.5f;
        gun.maxCountAmmo = 5;
        gun.shellPosicion = [.. Enumerable.Range(0, 3)
            .Select(i => new SceneObject("post", o) { LocalPosition = new Vector3(i, 2, 0) })];
    });

    /// <summary>A target that can be run over.</summary>
    public static readonly Template Pedestrian = new("pedestrian", static o =>
    {
        o.Add<NetObject>();
        o.Add<HealthCustom>();
        o.Add(new BoxCollider { IsTrigger = true });
        o.Add(new ImpactDamage { ApplyOnTrigger = true, m_LayerCollider = 1 << GameLayers.Players });
    });

    private static readonly List<string> deaths = [];

    public static SmallMatch Match { get; } = new(Place);

    /// <summary>All deaths that this device was told of, each with its killer and weapon.</summary>
    public static string Deaths => string.Join(", ", deaths);

    public static T Get<T>(uint netId) where T : class => NetObject.Find(netId)!.Object.Require<T>();

    /// <summary>
    /// Returns the heights of the missiles on a launcher's posts, to the centimetre: 2 for each that is in its place.
    /// </summary>
    public static string Mounted(uint netId) => string.Join(' ', Get<Shooting>(netId).shellPosicion
        .SelectMany(post => post.Get<glue>()?.rumTimeLinkedobjects ?? []).Select(one => $"{one.m_Transform.Position.Y:0.00}"));

    /// <summary>Notes the deaths of all fighters that this device knows.</summary>
    public static void WatchDeaths()
    {
        deaths.Clear();
        foreach (var health in Scenes.FindAll<HealthCustom>())
            health.onDeath += (by, weapon) => deaths.Add($"{health.NetId} by {by} with {weapon}");
    }

    /// <summary>
    /// Lets each fighter that this device controls, and that has no target yet, fire at a random enemy. On the server, also
    /// revives dead fighters.
    /// </summary>
    public static void Fight()
    {
        foreach (var aim in Scenes.FindAll<AutoFire>())
        {
            if (!aim.Object.Require<NetObject>().HasAuthority || aim.seekTarget)
                continue;
            var enemies = Scenes.FindAll<AutoFire>().FindAll(other =>
                other != aim && !other.Object.Require<HealthCustom>().IsDeath());
            if (enemies.Count > 0)
                aim.Fire(RandomSource.Shared.Pick(enemies).Object);
        }
        if (!NetServer.IsActive)
            return;
        foreach (var dead in Scenes.FindAll<HealthCustom>().FindAll(health => health.IsDeath()))
            dead.SetDefaults();
    }

    /// <summary>
    /// Asks the server, in the name of the fighter with net id 1, for a drone that belongs to the fighter with the given net id.
    /// </summary>
    public static void LaunchDrone(uint owner)
    {
        var drone = ArtefactLibrary.Instance!.GetDataForId(ArtefactType.Drone);
        var request = ArtefactLibrary.PrepareInstanceOwnerItenArtefact(
            drone, Get<Shooting>(owner), Vector3.Zero, Quaternion.Identity).ToArray();
        SmallMatch.Send(5, $"FB705F1BE9 01 {request.Length:X2}00 {Convert.ToHexString(request)}", channel: 4);
    }

    private static void Place()
    {
        Arsenal.Place();
        new SceneObject("artefacts").Add(new ArtefactLibrary
        {
            m_artefactDefinitions = new(
            [
                new ArtefactDefinition { artefactType = ArtefactType.TankMine, weapon = Weapon.TankShell },
                new ArtefactDefinition { artefactType = ArtefactType.Drone, GameObjectPrefab = Pedestrian },
            ]),
        });
        foreach (var template in (Template[])[Fighter, Launcher, Pedestrian, Arsenal.Shell, Arsenal.Missile])
            RegisterPoolNetwork.RegisterPrefab(template);
    }
}
