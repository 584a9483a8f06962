using Ironvale.Combat.Items;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Models;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Graphics;
using Ironvale.Net;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Equipment;

/// <summary>Missile launchers on a turning base. <see cref="RLauncher"/> is their behaviour.</summary>
public static class RocketLauncher
{
    private const float Elevation = 24;
    private const float Hinge = 1.28f;

    // How far in front of the hinge the tubes end.
    private const float Mouth = 0.62f;

    /// <summary>Six tubes in one rack.</summary>
    public static readonly Template Model = MakeModel("TurretMissileModel", Projectiles.SmallTrackMissile, static (b, isWhole) =>
    {
        foreach (var post in Six)
            AddTube(b, post, 0.18f, 1.36f, isWhole);
        b.Painted().Box(new(0, 0, -0.25f), new(1.34f, 0.94f, 0.42f), 0.06f);
    }, Six);

    /// <summary>Two racks with two heavy missiles each.</summary>
    public static readonly Template TwinModel = MakeModel(
        "TurretMissile2Model",
        Projectiles.MidleTrackMissile,
        static (b, isWhole) =>
        {
            foreach (var post in Four)
                AddTube(b, post, 0.2f, 1.7f, isWhole);
            b.BothSides(static side => side.Painted().Box(new(0.54f, 0, -0.3f), new(0.94f, 0.54f, 0.46f), 0.06f));
            b.Plain(DarkSteel).Box(new(0, -0.1f, -0.3f), new(0.3f, 0.24f, 0.5f), 0.03f);
        },
        Four);

    public static readonly Template Small = Make(ArtefactType.TurretMissile, Model, 80);

    public static readonly Template Twin = Make(ArtefactType.TurretMissile2, TwinModel, 100);

    // The places of the missiles, relative to the launcher's box. The last missile is fired first.
    private static IReadOnlyList<Vector3> Six =>
        [.. Enumerable.Range(0, 6).Select(static i => new Vector3((i % 3 - 1) * 0.41f, i / 3 * 0.42f - 0.21f, 0.5f))];

    private static IReadOnlyList<Vector3> Four =>
        [.. Enumerable.Range(0, 4).Select(static i => new Vector3((i % 2 * 2 - 1) * (i < 2 ? 0.32f : 0.76f), 0, 0.5f))];

    private static Template Make(ArtefactType kind, Template model, float health) => new(kind.ToString(), launcher =>
    {
        TurretKit.Build(launcher, kind, new Vector3(1.5f, 1.9f, 1.5f), health, bar: 2);
        launcher.Add<Lookout>();
        // Launchers that belong to the map have no owner who starts them, so they start by themselves.
        launcher.Add<ActiveBehaviorTreeOnServer>();
        launcher.Add(new RLauncher { m_PrefabRender = model, m_TimeToSelfDestroy = 75 });
    }) { LivesOnce = true };

    private static Template MakeModel(string name, Template missile, VehicleParts.Shape box, IReadOnlyList<Vector3> posts) =>
        new(name, model =>
        {
            var look = model.Add<RLauncherRender>();
            var parts = new MachineParts(model, name, 0x7F8A5A);
            parts.Add("Foot", default, Foot);
            look.m_Turrent = parts.Add("Turret", new(0, 0.62f, 0), Yoke);
            var rack = parts.Add("Rack", new(0, Hinge - 0.62f, 0), box, look.m_Turrent);
            rack.LocalRotation = Rotations.FromEuler(-Elevation, 0, 0);
            look.m_MisselesTransform = [.. posts.Select(post =>
            {
                var mount = parts.Node("Missile", post, rack);
                // Outside of matches no missiles are loaded, so the mount itself shows one.
                mount.Add(new MeshRenderer { Mesh = missile.Original.Require<MeshRenderer>().Mesh });
                return mount;
            })];
        });

    /// <summary>
    /// Adds a tube with the tip of a missile in it. The tip is larger than that of the real missile, so that players recognise
    /// the launcher from above.
    /// </summary>
    private static void AddTube(MeshBuilder b, Vector3 post, float radius, float length, bool isWhole)
    {
        var mouth = post with { Z = Mouth };
        b.Plain(0xF4EEE0).Cylinder(post with { Z = Mouth - length }, mouth, radius, sides: 10);
        b.Plain(Soot).Cylinder(mouth, post with { Z = Mouth + 0.04f }, radius * 1.08f, sides: 10);
        if (isWhole)
            b.Plain(0xE0402C).Turned(
                mouth, mouth + Vector3.UnitZ, 8, new(0, radius * 0.85f), new(0.2f, radius * 0.8f), new(0.6f, 0));
    }

    private static void Foot(MeshBuilder b, bool isWhole)
    {
        b.Plain(DarkSteel).Cylinder(new(0, 0.12f, 0), new(0, 0.62f, 0), 0.3f, 0.24f, 10);
        for (var i = 0; i < 4; i++)
        {
            b.At(default, 45 + i * 90).Painted(0xD0D0D0).Box(new(0, 0.17f, 0.52f), new(0.2f, 0.14f, 0.75f), 0.03f);
            b.Plain(Rubber).Cylinder(new(0, 0, 0.88f), new(0, 0.12f, 0.88f), 0.17f, 0.13f, 8);
        }
        b.Home();
    }

    private static void Yoke(MeshBuilder b, bool isWhole)
    {
        b.Plain(Steel).Cylinder(default, new(0, 0.12f, 0), 0.36f, sides: 12);
        b.BothSides(static side => side.Painted(0xDADADA)
            .Box(new(0.3f, 0.3f, -0.05f), new(0.16f, 0.5f, 0.5f), 0.04f, 0.7f));
    }
}
