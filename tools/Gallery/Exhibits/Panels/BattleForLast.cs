using Ironvale.Combat.Weapons;
using Ironvale.Match;
using Ironvale.Online;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>A round in which the last tank wins. The player is out of it and sees how many others are left.</summary>
public sealed class BattleForLast : BattleWithBots
{
    public override string About => "a destroyed player in a round that the last tank wins";

    public override float SecondsBeforePicture => 15;

    protected override void Begin() => LobbyManager.Instance!.PlayAgainstBots(
        "LanternBay", GameSettings.Instance!.modeList.GetIndexModesByID("LastManStanding"));

    protected override void Continue()
    {
        var own = GameManager.s_Tanks.Find(static tank => tank.m_PlayerIdentity is { IsLocalPlayer: true })!;
        var other = GameManager.s_Tanks.Find(tank => tank != own)!;
        own.m_Health!.TakeDamage(float.MaxValue, other.m_Instance, Weapon.TankShell);
    }
}
