/*
 * Stages a busy moment in a running match for one picture. Continue gathers two enemies around the
 * player, resets the camera and hands both to Happen, which deals the damage. Subclasses override
 * Happen to show another moment with the same placing.
 */
using Ironvale.Combat.Control;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Input;
using Ironvale.Foundation;
using Ironvale.Match;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The player charges a shot, has just hit one enemy and destroyed another, and was hit too.</summary>
public class BattleMoments : BattleWithBots
{
    public override string About => "a hit, a kill, a wound and a shot that is being charged";

    public override float SecondsBeforePicture => 10.45f;

    protected static TankManager Own =>
        GameManager.s_Tanks.Find(static tank => tank.m_PlayerIdentity is { IsLocalPlayer: true })!;

    /// <summary>
    /// The match needs at least two tanks besides the player's, or the indexing below fails.
    /// </summary>
    protected override void Continue()
    {
        var others = GameManager.s_Tanks.Where(static tank => tank != Own).ToList();
        var place = Own.m_Instance.Position;
        others[0].m_Instance.Position = place + new Vector3(7, 0.5f, 2);
        others[1].m_Instance.Position = place + new Vector3(-2, 0.5f, 9);
        Scenes.FindFirst<CameraControl>()!.SetStartPositionAndSize();
        Happen(others[0], others[1]);
    }

    protected virtual void Happen(TankManager one, TankManager other)
    {
        one.m_Health!.TakeDamage(500, Own.m_Instance, Weapon.TankShell);
        other.m_Health!.TakeDamage(34, Own.m_Instance, Weapon.TankShell);
        Own.m_Health!.TakeDamage(30, other.m_Instance, Weapon.TankShell);
        // The key is pressed and not released, so the shot is still being charged when the picture
        // is taken.
        KvQueueRunner.ExecuteAfterTime(0.25f, static () => InputFeed.Press(Key.Space));
    }
}
