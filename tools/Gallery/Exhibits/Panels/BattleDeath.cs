/*
 * Replaces the base class's hits with a single heavy one on the player, dealt by the first enemy,
 * so no shot is being charged here.
 */
using Ironvale.Combat.Weapons;
using Ironvale.Match;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The player has just been destroyed.</summary>
public sealed class BattleDeath : BattleMoments
{
    public override string About => "who destroyed the player, and with what";

    public override float SecondsBeforePicture => 13.5f;

    protected override void Happen(TankManager one, TankManager other) =>
        Own.m_Health!.TakeDamage(900, one.m_Instance, Weapon.TankShell);
}
