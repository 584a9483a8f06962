using Ironvale.Content.Items;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Gallery.Exhibits.Panels;

/// <summary>The player has just taken a gun stand out of a crate.</summary>
public sealed class BattleGunStand : BattleMoments
{
    public override string About => "a gun stand out of a crate, and the sign that names it";

    public override float SecondsBeforePicture => 11;

    protected override void Happen(TankManager one, TankManager other) =>
        NetServer.Spawn(Pool.Find(Util.k_Pool)!.Take(PickupTemplates.GunStand, Own.m_Instance.Position));
}
