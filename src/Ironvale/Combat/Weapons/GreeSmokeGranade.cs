using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// A smoke grenade that calls a jet, which attacks the place where the grenade lands. The smoke warns all players who see it.
/// </summary>
public sealed class GreeSmokeGranade : KvoNetworkBehaviour, ITouchBegan
{
    /// <summary>The jet's first distance from the smoke, and the height coordinate at which it appears, in metres.</summary>
    private const float k_Distance = 150;
    private const float k_Height = 15;

    private const float k_Speed = 25;

    private bool m_canHit;

    public Template[] JetPrefab { get; set; } = [];

    public void OnTouchBegan(Touch touch)
    {
        if (!m_canHit || !NetServer.IsActive || Pool.Find(Util.k_Pool) is not { } pool)
            return;
        m_canHit = false;
        var (sine, cosine) = MathF.SinCos(RandomSource.Shared.Between(0, MathF.Tau));
        var start = (Position + new Vector3(cosine, 0, sine) * k_Distance) with { Y = k_Height };
        var jet = pool.Take(RandomSource.Shared.Pick(JetPrefab), start);
        NetServer.Spawn(jet);
        var tree = jet.Require<BehaviourTree>();
        tree.Set("StartPosition", start);
        tree.Set("Target", Position);
        tree.Set("speed", k_Speed);
        tree.Start();
    }

    protected override void OnEnabled() => m_canHit = true;
}
