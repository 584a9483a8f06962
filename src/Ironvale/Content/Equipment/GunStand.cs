/*
 * Defines two templates: the look of the stand, and the unit in play, which gets its common parts
 * from TurretKit.Build and refers to that look through m_PrefabRender. The shape methods go to
 * MachineParts, and their isWhole flag chooses between the intact and the damaged form. The cradle
 * hangs on the turret, and guns, muzzle and laser hang on the cradle, so they follow its
 * movements. GameTemplates collects both fields by reflection and finds them by name, so data
 * files that name one depend on its exact spelling.
 */
using Ironvale.Combat.Items;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Models;
using Ironvale.Engine.Graphics;
using static Ironvale.Content.Models.Fittings;

namespace Ironvale.Content.Equipment;

/// <summary>
/// A stand with two machine guns behind a shield, and a few sandbags. The behaviour is in <see cref="mg_stand"/>.
/// </summary>
public static class GunStand
{
    /// <summary>The distance from the gun to the soldier behind it, in metres.</summary>
    public const float GunnerDistance = 0.95f;

    /// <summary>
    /// Sideways distance of each barrel from the middle, in metres. The muzzle and the drawn
    /// barrels share it, so that shots start at a barrel.
    /// </summary>
    private const float Reach = 0.13f;

    public static readonly Template Model = new("MgStandModel", static model =>
    {
        var look = model.Add<mg_standRender>();
        var parts = new MachineParts(model, "gun stand", 0x7F8A5A);
        parts.Add("Foot", default, Foot);
        look.m_Turrent = parts.Add("Turret", new(0, 0.85f, 0), Shield);
        look.m_Cradle = parts.Node("Cradle", new(0, 0.24f, 0.12f), look.m_Turrent);
        parts.Add("Gun", default, (b, _) => Barrels(b), look.m_Cradle);
        // The 1.5 must match the end of the barrels in Barrels, which start at 0.2 and are 1.3
        // long.
        look.m_FireTransform = parts.Node("Muzzle", new(Reach, 0, 1.5f), look.m_Cradle);
        look.m_FireTransform.Add(new Alternating { Reach = Reach, TimesPerSecond = 5 });
        look.m_FiresTransform.Add(look.m_FireTransform);
        look.m_Laser = parts.Node("Laser", new(0, 0.16f, 0.75f), look.m_Cradle);
        look.m_Laser.Active = false;
        look.m_Laser.Add(new Line { Width = 0.05f, Colour = Color.White.WithAlpha(0.7f), Glow = 0.15f });
        look.m_Laser.Add<LaserBeam>();
    });

    /// <summary>
    /// Stays below Model, because static fields are set from top to bottom and this template uses
    /// that one.
    /// </summary>
    public static readonly Template Template = new("MgStand", static stand =>
    {
        // The box reaches only 0.65 m forward and 0.75 m sideways, so the sandbags, about 1.3 m
        // from the middle, lie outside it.
        TurretKit.Build(stand, ArtefactType.MgStand, new Vector3(1.5f, 1.5f, 1.3f), health: 70);
        stand.Add(new mg_stand
        {
            m_PrefabRender = Model,
            m_TimeToSelfDestroy = 75,
            m_firePosition = new SceneObject("Gunner", stand) { LocalPosition = new(0, 0, -GunnerDistance) },
        });
    }) { LivesOnce = true };

    private static void Foot(MeshBuilder b, bool isWhole)
    {
        b.Plain(DarkSteel).Cylinder(new(0, 0.3f, 0), new(0, 0.86f, 0), 0.11f, 0.09f, 8);
        foreach (var turn in (float[])[0, 125, 235])
        {
            b.At(default, turn).Plain(Steel).Cylinder(new(0, 0.62f, 0), new(0, 0.06f, 0.8f), 0.06f, sides: 6);
            b.Plain(Rubber).Box(new(0, 0.04f, 0.82f), new(0.26f, 0.08f, 0.2f), 0.02f);
        }
        // A low, curved wall of sandbags. Damage takes some of them away.
        b.Vary(0.07f).Plain(0xCDB88A);
        // Bags lie 22 degrees apart. Seven run from -66 to 66 degrees; the four that remain after
        // damage end at 0, which opens the wall on one side.
        for (var i = 0; i < (isWhole ? 7 : 4); i++)
            Bag(b, -66 + i * 22, 1.32f, 0);
        // This row is raised by 0.2 while a bag is 0.24 high, so it sinks slightly into the lower
        // one and leaves no gap.
        for (var i = 0; i < (isWhole ? 4 : 1); i++)
            Bag(b, -44 + i * 22, 1.3f, 0.2f);
        b.Home();
    }

    private static void Bag(MeshBuilder b, float turn, float radius, float height) =>
        b.At(new Vector3(0, height, 0), turn).Box(new(0, 0.12f, radius), new(0.56f, 0.24f, 0.32f), 0.09f);

    /// <summary>
    /// The two outlines of a plate list the same five corners in the same order, 0.07 apart in
    /// depth. Damage lowers the outer top corner from 0.86 to 0.5 and the inner one from 0.98 to
    /// 0.66, so a change to one outline must be repeated in the other.
    /// </summary>
    private static void Shield(MeshBuilder b, bool isWhole)
    {
        b.Plain(DarkSteel).Cylinder(new(0, -0.06f, 0), new(0, 0.1f, 0), 0.17f, sides: 10);
        b.BothSides(side =>
        {
            side.Plain(DarkSteel).Box(new(0.25f, 0.15f, 0.1f), new(0.06f, 0.34f, 0.24f), 0.02f);
            // Two shield plates, bent back, with cut upper corners.
            side.Painted().Loft(0.015f,
                [
                    new(0.05f, -0.32f, 0.5f),
                    new(0.6f, -0.2f, 0.26f),
                    new(0.7f, 0.35f, 0.2f),
                    new(isWhole ? 0.5f : 0.68f, isWhole ? 0.86f : 0.5f, 0.24f),
                    new(0.05f, isWhole ? 0.98f : 0.66f, 0.42f),
                ],
                [
                    new(0.05f, -0.32f, 0.43f),
                    new(0.57f, -0.2f, 0.19f),
                    new(0.66f, 0.35f, 0.13f),
                    new(isWhole ? 0.47f : 0.64f, isWhole ? 0.86f : 0.5f, 0.17f),
                    new(0.05f, isWhole ? 0.98f : 0.66f, 0.35f),
                ]);
            side.Painted(0xE4E4E4).Box(new(0.36f, 0.05f, 0.4f), new(0.3f, 0.08f, 0.03f), 0.01f);
        });
    }

    private static void Barrels(MeshBuilder b)
    {
        b.Plain(DarkSteel).Box(new(0, 0, -0.1f), new(0.42f, 0.2f, 0.72f), 0.03f);
        b.BothSides(static side =>
        {
            side.Plain(Steel).Turned(
                new(Reach, 0.01f, 0.2f), new(Reach, 0.01f, 2), 8, new(0, 0.085f), new(0.62f, 0.085f), new(0.63f, 0.045f),
                new(1.12f, 0.045f), new(1.13f, 0.07f), new(1.3f, 0.07f));
            side.Plain(0x6F7A4C).Box(new(0.34f, -0.04f, -0.05f), new(0.22f, 0.26f, 0.34f), 0.03f);
            side.Plain(Wood).Cylinder(new(0.11f, 0.02f, -0.45f), new(0.11f, 0.14f, -0.6f), 0.035f, sides: 5);
        });
    }
}
