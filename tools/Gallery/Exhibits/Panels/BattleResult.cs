/*
 * Ends a match early to show its result. Each exhibit lowers the kill limit to one and then deals
 * a single deadly hit, so that this kill decides the match. The pictures wait four seconds longer
 * than the base class, which gives the result time to appear.
 */
using Ironvale.Combat.Weapons;
using Ironvale.Match;
using Ironvale.Match.Rules;
using Ironvale.Online;

namespace Ironvale.Gallery.Exhibits.Panels;

public sealed class BattleResult : BattleWithBots
{
    public override string About => "the winner and the last leaderboard of a match";

    public override float SecondsBeforePicture => base.SecondsBeforePicture + 4;

    /// <summary>
    /// The limit has to be lowered before the hit, because the kill is what ends the match. The
    /// cast requires that the match was started with these rules.
    /// </summary>
    protected override void Continue()
    {
        ((FreeForAll)GameManager.Instance!.rulesProcessor!).killLimit = 1;
        GameManager.s_Tanks[1].m_Health!.TakeDamage(1e6f, GameManager.s_Tanks[0].m_Instance, Weapon.TankMine);
    }
}

public sealed class BattleResultLost : BattleWithBots
{
    public override string About => "the end of a match that an enemy wins by destroying the player";

    public override float SecondsBeforePicture => base.SecondsBeforePicture + 4;

    protected override void Continue()
    {
        ((FreeForAll)GameManager.Instance!.rulesProcessor!).killLimit = 1;
        GameManager.OwnTank!.m_Health!.TakeDamage(1e6f, GameManager.s_Tanks[1].m_Instance, Weapon.TankShell);
    }
}

public sealed class BattleResultOfTeams : BattleWithBots
{
    public override string About => "the end of a team battle, with what the player has done";

    public override float SecondsBeforePicture => base.SecondsBeforePicture + 4;

    protected override void Begin() => LobbyManager.Instance!.PlayAgainstBots(
        "LanternBay", GameSettings.Instance!.modeList.GetIndexModesByID("TeamDeathmatch"));

    protected override void Continue()
    {
        ((TeamDeathmatch)GameManager.Instance!.rulesProcessor!).killLimit = 1;
        var own = GameManager.OwnTank!.m_Instance;
        // The list also holds the player's team, so the victim is chosen by side and not by index.
        GameManager.s_Tanks.Find(tank => GameManager.AreOpponents(own, tank.m_Instance))!
            .m_Health!.TakeDamage(1e6f, own, Weapon.TankMine);
    }
}
