using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Input;
using Ironvale.Foundation;
using Ironvale.Match;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The player has laid a mine for the first time, and an enemy has laid one too.</summary>
public sealed class BattleAdvice : BattleWithBots
{
    public override string About => "an advice beside the player's mine, and an enemy's mine";

    public override float SecondsBeforePicture => 12.4f;

    protected override void Continue()
    {
        var own = GameManager.OwnTank!.m_Instance;
        var enemy = GameManager.s_Tanks.Find(tank => tank.m_Instance != own)!.m_Instance;
        // An open square, where no house hides the mines.
        var place = own.Position + new Vector3(22, 0.5f, -19);
        own.Position = place;
        enemy.Position = place + new Vector3(-5, 0.5f, -5);
        KvQueueRunner.ExecuteAfterTime(0.3f, static () => InputFeed.Tap(Key.B));
        KvQueueRunner.ExecuteAfterTime(0.8f, () =>
        {
            enemy.Require<SecondaryWeapon>().Laucher(ArtefactType.TankMine);
            own.Position = place + new Vector3(7, 0.5f, 7);
            enemy.Position = place + new Vector3(-14, 0.5f, -4);
        });
    }
}
