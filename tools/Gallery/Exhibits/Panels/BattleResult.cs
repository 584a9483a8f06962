using Ironvale.Combat.Weapons;
using Ironvale.Match;
using Ironvale.Match.Rules;

namespace Ironvale.Gallery.Exhibits.Panels;

public sealed class BattleResult : BattleWithBots
{
    public override string About => "the winner and the last leaderboard of a match";

    public override float SecondsBeforePicture => base.SecondsBeforePicture + 4;

    protected override void Continue()
    {
        ((FreeForAll)GameManager.Instance!.rulesProcessor!).killLimit = 1;
        GameManager.s_Tanks[1].m_Health!.TakeDamage(1e6f, GameManager.s_Tanks[0].m_Instance, Weapon.TankMine);
    }
}
