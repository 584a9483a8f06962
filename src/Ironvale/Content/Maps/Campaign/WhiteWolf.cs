using Ironvale.Combat.Damage;
using Ironvale.Content.Aircraft;
using Ironvale.Content.Effects;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Maps.Frostmere;
using Ironvale.Engine.Graphics;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// An armoured helicopter hunts the player. The player can hit it in flight, or wait at the place where it lands for fuel.
/// Its crew fights on the ground.
/// </summary>
public sealed class WhiteWolf : Frostmere.Frostmere
{
    // The landing place. It reaches deep enough into the ground to cover uneven snow.
    private static readonly Mesh Pad = new MeshBuilder().Vary(0.06f)
        .Plain(0x5E5A66).Cylinder(new(0, -0.4f, 0), new(0, 0.1f, 0), 4.6f, sides: 12)
        .Plain(0xFFC23C).Cylinder(new(0, 0, 0), new(0, 0.13f, 0), 3.6f, sides: 12)
        .Plain(0x5E5A66).Cylinder(new(0, 0, 0), new(0, 0.16f, 0), 3.2f, sides: 12)
        .Plain(0xF4F6FA).Box(new(-0.9f, 0.16f, 0), new(0.5f, 0.06f, 3), 0)
        .Box(new(0.9f, 0.16f, 0), new(0.5f, 0.06f, 3), 0)
        .Box(new(0, 0.16f, 0), new(1.4f, 0.06f, 0.5f), 0)
        .Build("landing place");

    public static readonly Template Rules = LevelRules.Make("WhiteWolfRules", static () =>
    [
        new KillBos { m_KillsForSuccess = 1, reward = LevelRules.Coins(220) },
        new DontDie { m_MaxDie = 0, reward = LevelRules.Coins(385) },
        new NpcKillLimit { m_KillsForSuccess = 10, reward = LevelRules.Coins(385) },
    ]);

    protected override IReadOnlyList<(Vector3 At, float Heading)> Starts { get; } = [(FrostLand.Land.On(-20, -58), 45)];

    protected override void PlaceUnits()
    {
        var land = FrostLand.Land;
        Company.Place(new Squad(SoldierType.Terrorist, 3, land.On(14, -49)) { Area = new Rect(4, -58, 20, 18) });
        Company.PlaceTargets(new Squad(SoldierType.Terrorist, 5, land.On(-8, -46)) { Area = new Rect(-18, -56, 22, 18) });
        Stage.Place(land.On(2, -47), "Stage.WolfCrew", new StageKillLimit { m_KillsForSuccess = 5 });
        // In the second part of the level, another squad and an armoured car join the fight.
        var last = Stage.Place(
            land.On(-28, -40),
            new KillBos { m_KillsForSuccess = 1 },
            Company.Place(
                new Squad(SoldierType.Terrorist, 4, land.On(-28, -42)) { Area = new Rect(-44, -58, 60, 30) }),
            new Guard("armorcar", -36.5f, -40, 100) { Health = 0.4f, Pace = 0.2f, Hunts = true, Role = Role.Helper, After = 15 }
                .Place(land));
        PlaceWolf(land.On(2, -47), last);
    }

    private static void PlaceWolf(Vector3 at, SceneObject stage)
    {
        SceneObject? mark = null;
        var round = new SceneObject("Round");
        foreach (var (x, z) in ((float, float)[])[(22, -52), (30, -40), (12, -24), (-8, -22), (-18, -44)])
            new SceneObject("Point", round).Position = FrostLand.Land.On(x, z);
        var pad = new SceneObject("Landing place") { Position = at };
        pad.Add(new MeshRenderer { Mesh = Pad, CastsShadow = false });
        var spawner = new SceneObject("White Wolf");
        new SceneObject("Place", spawner).SetPose(at, Rotations.FromEuler(0, 110, 0));
        spawner.Add(new NetworkSpawnHeliAttack
        {
            m_PreFab = AttackHelicopter.White,
            m_PatrolPoints = round,
            m_BasePosition = pad,
        }).onSpawn.Add(helicopter =>
        {
            if (helicopter.Get<TargetBos>() is null)
                helicopter.Add<TargetBos>();
            // The arrow appears with the stage to which it belongs. An old arrow may be left from an earlier attempt.
            mark.Alive()?.Destroy();
            mark = MissionArrow.Follow(helicopter.Require<HealthCustom>()).Object;
            mark.SetParent(stage);
        });
    }
}
