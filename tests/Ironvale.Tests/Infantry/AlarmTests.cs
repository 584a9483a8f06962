using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Maps.Building;
using Ironvale.Content.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Infantry;
using Ironvale.Match;
using Ironvale.Net;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Infantry;

/// <summary>What waiting soldiers do when the player shoots at them from farther away than they look.</summary>
public class AlarmTests : MatchTest
{
    /// <summary>Seconds for which a unit may stand without firing, such as while a soldier gets up or aims.</summary>
    private const int Pause = 4;

    [Theory]
    [InlineData(SoldierType.Terrorist, true)]
    [InlineData(SoldierType.Terrorist, false)]
    [InlineData(SoldierType.Military, true)]
    [InlineData(SoldierType.Military, false)]
    [InlineData(SoldierType.CityPolice, true)]
    public void Waiting_soldiers_run_or_fire_after_one_of_them_died_or_a_shell_fell_beside_them(SoldierType kind, bool dies)
    {
        StartLevel("FIRST_LIGHT", seed: 1);
        BeginPlaying();
        Own.m_Health!.startingHealth = Own.m_Health.currentHealth = 1e7f;
        var place = Own.m_Instance.Position + new Vector3(-3, 0, 24);
        new Squad(kind, 4, place) { Holds = true, Idling = 2 }.Place();
        GameLoop.StepFor(4);
        var squad = new List<SceneObject>();
        foreach (var soldier in Soldier.s_Soldiers.Where(static one => one.Object.ActiveInTree))
        {
            // A squad that belongs to a level gets its group before its soldiers come.
            soldier.group = 1;
            squad.Add(soldier.Object);
        }
        Assert.Equal(4, squad.Count);
        Assert.Equal(10, LongestRest(squad));
        if (dies)
            squad[0].Require<HealthCustom>().TakeDamage(100, Own.m_Instance, Weapon.TankShell);
        else
            Burst(place + Vector3.UnitX * 7);
        Assert.InRange(LongestRest(squad), 0, Pause);
    }

    /// <summary>Lets a shell explode.</summary>
    private static void Burst(Vector3 at)
    {
        var shell = Pool.Require(Util.k_Pool).Take(Projectiles.TankShell, at).Require<Explosion>();
        shell.weaponType = Weapon.TankShell;
        NetServer.Spawn(shell.Object);
        shell.ApplyHit(null, MaterialEfect.defaultMat);
    }

    /// <summary>Watches units for ten seconds. Returns the longest time for which a living one neither moved nor fired.</summary>
    private static int LongestRest(List<SceneObject> units)
    {
        var rests = units.ConvertAll(static _ => 0);
        var longest = 0;
        for (var second = 0; second < 10; second++)
        {
            var places = units.ConvertAll(static one => one.Position);
            GameLoop.StepFor(1);
            for (var i = 0; i < units.Count; i++)
            {
                var unit = units[i];
                var isIdle = !unit.Require<HealthCustom>().IsDeath() && Vector3.Distance(unit.Position, places[i]) < 0.3f
                    && unit.Get<AutoFire>()?.shooting is { canFire: true };
                rests[i] = isIdle ? rests[i] + 1 : 0;
                longest = Math.Max(longest, rests[i]);
            }
        }
        return longest;
    }
}
