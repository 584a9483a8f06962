using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>
/// Scenery that gives cover until it is destroyed. When its health is gone, a ruin takes its place, which vehicles can pass. It
/// is whole again when it is reused from the pool.
/// </summary>
public sealed class BreaksApart : Component
{
    private HealthCustom m_Health = null!;

    /// <summary>The intact object with its colliders.</summary>
    public SceneObject Whole { get; set; } = null!;

    /// <summary>The object that is shown after the destruction.</summary>
    public SceneObject Ruin { get; set; } = null!;

    /// <summary>The effect of the destruction.</summary>
    public Template? Collapse { get; set; }

    protected override void OnCreated()
    {
        m_Health = Object.Require<HealthCustom>();
        m_Health.onDeath += (_, _) => Fall();
        // Clients that join later don't get the event of the death, but they get the health.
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
        if (Collapse is null || !GameLoop.IsWatched || Pool.Find(Util.k_Pool) is not { } pool)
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
