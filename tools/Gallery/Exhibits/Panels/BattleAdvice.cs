using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Input;
using Ironvale.Foundation;
using Ironvale.Match;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The player has laid a mine for the first time, and an enemy has laid one too.</summary>
public sealed class BattleAdvice : BattleWithBots
{
    public override string About => "an advice beside the player's tank, and an enemy's mine";

    public override float SecondsBeforePicture => 13;

    protected override void Continue()
    {
        var own = GameManager.OwnTank!.m_Instance;
        var enemy = GameManager.s_Tanks.Find(tank => tank.m_Instance != own)!.m_Instance;
        var place = own.Position;
        enemy.Position = place + new Vector3(-5, 0.5f, -5);
        InputFeed.Tap(Key.B);
        KvQueueRunner.ExecuteAfterTime(0.5f, () =>
        {
            enemy.Require<SecondaryWeapon>().Laucher(ArtefactType.TankMine);
            own.Position = place + new Vector3(0, 0.5f, -11);
            enemy.Position = place + new Vector3(-14, 0.5f, -4);
        });
    }
}
