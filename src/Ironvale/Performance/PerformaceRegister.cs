using Ironvale.Engine.Graphics;

namespace Ironvale.Performance;

/// <summary>
/// Switches an object's dust, smoke, trails and shadow spots on or off. <see cref="PerformaceManager"/> decides that: it gives up
/// effects while frames are slow.
/// </summary>
public sealed class PerformaceRegister : Component, IPerformaceRegister
{
    private long lastFrame = -1;

    public List<ParticleSystem> m_DustTerrain { get; } = [];
    public List<Trail> m_TrailTerrain { get; } = [];
    public List<ParticleSystem> m_Smoke { get; } = [];
    public List<BlobShadow> m_Shadow { get; } = [];

    /// <summary>
    /// Switches the effects on or off as the <see cref="PerformaceManager"/> has decided. Further calls in the same frame do
    /// nothing.
    /// </summary>
    public void NotifyChange()
    {
        if (lastFrame == Clock.Frame)
            return;
        lastFrame = Clock.Frame;
        if (!PerformaceManager.InstanceExists)
            return;
        var manager = PerformaceManager.Instance;
        foreach (var shadow in m_Shadow)
        {
            if (shadow.Object.ActiveInTree)
                shadow.Enabled = !manager.disabledShadow;
        }
        foreach (var smoke in m_Smoke)
            smoke.IsMuted = manager.disabledSmoke;
        foreach (var dust in m_DustTerrain)
            dust.IsMuted = manager.disabledDustTerrain;
        foreach (var trail in m_TrailTerrain)
            trail.Enabled = !manager.disabledDustTerrain;
    }

    /// <summary>
    /// Switches the effects on or off even if that has already happened in this frame. Needed after effects were added to the
    /// object.
    /// </summary>
    public void ForceNotifyChange()
    {
        lastFrame = -1;
        NotifyChange();
    }

    protected override void OnEnabled() => NotifyChange();

    protected override void OnFirstFrame() => PerformaceManager.s_ListObjcets.Add(this);

    protected override void OnDestroyed() => PerformaceManager.s_ListObjcets.Remove(this);
}
