using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Online;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>A level of the campaign at one of its stages.</summary>
public abstract class LevelStage(string level, int stage) : BattleWithBots
{
    public override float SecondsBeforePicture => 13;

    protected static SceneObject Own => GameManager.OwnTank!.m_Instance;

    protected override void Begin()
    {
        LobbyManager.Instance!.CreateSinglePlayerGame(GameSettings.Instance!.singlePlayerMapList.FindByName(level)!);
        LobbyManager.Instance.startSinglePlay("");
    }

    protected override void Continue()
    {
        var stages = GameManager.Instance!.Object.Require<AssingObjetiveArea>().objetiveAreas;
        stages.ForEach(static one => one.Object.Active = false);
        stages[stage].Object.Active = true;
    }
}

/// <summary>The player has fallen into the gorge. The arrows show the ramp out of it, on the way to the lorry.</summary>
public sealed class WayOutOfGorge() : LevelStage("RUNAWAY_ORE", 2)
{
    public override string About => "the arrows that show the player how to drive to the next target";

    protected override void Continue()
    {
        base.Continue();
        Own.Position = new Vector3(-12, -1.5f, 6);
    }
}

/// <summary>The player stands in the sea, in front of a pier. The arrows lie over the water and over the pier.</summary>
public sealed class WayOverWater() : LevelStage("FERRYMAN", 2)
{
    public override string About => "the arrows that show the way through shallow water";

    protected override void Continue()
    {
        base.Continue();
        Own.Position = new Vector3(-45, -1, -28);
    }
}

/// <summary>The way leads through a field of sunflowers.</summary>
public sealed class WayThroughField() : LevelStage("HARVEST_ROAD", 2)
{
    public override string About => "the arrows that show the way through sunflowers";

    protected override void Continue()
    {
        base.Continue();
        Own.Position = new Vector3(54, 1, -16);
    }
}

/// <summary>The player drives through the market street, behind a row of high houses.</summary>
public sealed class StreetBehindHouses() : LevelStage("PAYDAY", 0)
{
    public override string About => "the street around the player, behind houses that are cut away";

    protected override void Continue() => Own.Position = new Vector3(-32, 1, 19);
}

/// <summary>The player has come to the fields, where soldiers wait.</summary>
public sealed class SoldiersInFields() : LevelStage("HARVEST_ROAD", 0)
{
    public override string About => "soldiers of a level, who are outlined so that they can be seen in corn";

    protected override void Continue() => Own.Position = new Vector3(40, 3, -34);
}

/// <summary>The player shoots at a boss whose guards are still alive.</summary>
public sealed class ShieldedBoss() : LevelStage("FERRYMAN", 0)
{
    public override string About => "the sign at a target that is shielded until its stage begins";

    protected override void Continue()
    {
        var boss = Scenes.FindFirst<StageShield>()!.Object;
        Own.Position = boss.Position + new Vector3(12, 0.5f, -4);
        boss.Require<StageShield>().StartRoutine(HitAgain(boss.Require<HealthCustom>()));
    }

    private static IEnumerator<Wait?> HitAgain(HealthCustom boss)
    {
        while (true)
        {
            boss.TakeDamage(10, Own, Weapon.TankShell);
            yield return Wait.Seconds(0.2);
        }
    }
}

/// <summary>The player stands on a bridge that is narrower than the ring around the tank.</summary>
public sealed class TankOnBridge() : LevelStage("FIRST_LIGHT", 0)
{
    public override string About => "the ring around the player's tank on a bridge";

    protected override void Continue() => Own.Position = new Vector3(3, 1, -17);
}

/// <summary>The ring of the next crate lies below the plate with the goals.</summary>
public sealed class RingBelowPlate() : LevelStage("DRY_WELLS", 0)
{
    public override string About => "the plate with a level's goals over a ring that the player has to find";

    public override float SecondsBeforePicture => 24;

    protected override void Continue() => Own.Position = new Vector3(20, 1, -33);
}
