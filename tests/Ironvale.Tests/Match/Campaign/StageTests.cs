using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Maps.Campaign;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Tests.Match;

/// <summary>What a level shows at its beginning, where it leads the player, and where the player comes back.</summary>
public class StageTests : MatchTest
{
    private static List<ObjetiveArea> Stages => GameManager.Instance!.Object.Require<AssingObjetiveArea>().objetiveAreas;

    [Theory]
    [InlineData("FERRYMAN", 2)]
    [InlineData("RUNAWAY_ORE", 2)]
    [InlineData("NIGHT_TRAIN", 1)]
    [InlineData("THE_WORKS", 3)]
    public void What_the_opening_shows_stands_there_with_a_shield_until_its_stage_begins(string level, int stage)
    {
        StartLevel(level, seed: 1);
        var shown = Scenes.FindFirst<Opening>()!.Position;
        var unit = Scenes.FindFirst<StageShield>()!.Object;
        var health = unit.Require<HealthCustom>();
        var full = health.currentHealth;
        GameLoop.StepFor(5);
        Shoot();
        Assert.Equal((false, false), (IsHurt(), IsMarked()));
        Assert.True(health.shieldLevel > 0);
        Assert.InRange(Vector2.Distance(new(shown.X, shown.Z), new(unit.Position.X, unit.Position.Z)), 0, 2);
        Stages.ForEach(static one => one.Object.Active = false);
        Stages[stage].Object.Active = true;
        GameLoop.StepFor(0.5);
        Shoot();
        Assert.Equal((true, true), (IsHurt(), IsMarked()));
        Assert.Equal(0, health.shieldLevel);

        void Shoot() => health.TakeDamage(5, Own.m_Instance, Weapon.TankShell);
        bool IsHurt() => health.currentHealth < full;
        bool IsMarked() => MissionMark.s_List.Exists(mark => mark.Targets.Contains(health));
    }
}
