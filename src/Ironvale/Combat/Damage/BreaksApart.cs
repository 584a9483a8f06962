using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>
/// Cover that shells wear down: when its health is gone, each peer shows its ruin instead, and the way is free. Taken from the
/// pool again it is whole.
/// </summary>
public sealed class BreaksApart : Component
{
    private HealthCustom m_Health = null!;

    /// <summary>What stands there at first, with its colliders.</summary>
    public SceneObject Whole { get; set; } = null!;

    /// <summary>What is left of it.</summary>
    public SceneObject Ruin { get; set; } = null!;

    /// <summary>Is played when it falls.</summary>
    public Template? Collapse { get; set; }

    protected override void OnCreated()
    {
        m_Health = Object.Require<HealthCustom>();
        m_Health.onDeath += (_, _) => Fall();
        // Who joins late hears of no death.
        m_Health.onChangeHealth += () =>
        {
            if (m_Health.IsDeath())
                Show(isRuin: true);
        };
    }

    protected override void OnEnabled() => Show(isRuin: false);

    private void Fall()
    {
        Show(isRuin: true);
        if (Collapse is null || KvSystemInfo.IsGameServer() || Pool.Find(Util.k_Pool) is not { } pool)
            return;
        var effect = pool.Take(Collapse, Position);
        if (effect.Get<EfectionFX>() is not { } player)
            return;
        player.Play();
        pool.GiveBack(effect, player.duration);
    }

    private void Show(bool isRuin)
    {
        Whole.Active = !isRuin;
        Ruin.Active = isRuin;
    }
}
