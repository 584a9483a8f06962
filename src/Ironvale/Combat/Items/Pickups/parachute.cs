using Ironvale.Combat.Rendering;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;
using Ironvale.Performance;

namespace Ironvale.Combat.Items;

/// <summary>
/// A parachute. Its shadow becomes darker while it comes down, and disappears soon after it has touched the ground. It can leave a
/// mark where it lands.
/// </summary>
public class parachute : RenderBase, ITouchBegan
{
    private const float k_ShadowSeconds = 1.6f;

    // The height in metres from which the shadow is visible. A parachute that is higher is mostly outside the picture, where
    // nobody could tell what the shadow belongs to.
    private const float k_ShadowHeight = 15;

    private float? m_ShadowStrength;

    /// <summary>The layers of the ground.</summary>
    public int m_groundLayer { get; set; }

    /// <summary>The mark at the landing place.</summary>
    public Template? DecalPrefab_A { get; set; }

    public AudioSource? m_audioSource { get; set; }

    /// <summary>The simple shadow below the object, for devices that draw no real shadows.</summary>
    public BlobShadow? m_Shadow { get; set; }

    public void OnTouchBegan(Touch touch)
    {
        if (m_Shadow is { Enabled: true } shadow && m_groundLayer.IsInLayerMask(touch.Other.Object))
            StartRoutine(CoroutineUtil.CoExecuteAction(Wait.Seconds(k_ShadowSeconds), () => shadow.Enabled = false));
    }

    /// <summary>
    /// Leaves a mark on the ground if the parachute has one, and hides the parachute's model if that is an object of
    /// its own. Called by the animation of the collapsing parachute.
    /// </summary>
    public void CreateDecal()
    {
        if (Pool.Find(DecalPool.k_Pool) is not { } pool || DecalPrefab_A is not { } mark)
            return;
        render?.Object.Active = false;
        pool.Take(mark, Position, Rotation);
    }

    protected override void OnEnabled()
    {
        m_audioSource ??= Object.Get<AudioSource>();
        m_audioSource?.Play();
        render?.Object.Active = true;
    }

    protected override void OnLateFrame()
    {
        if (m_Shadow is not { Enabled: true } shadow)
            return;
        m_ShadowStrength ??= shadow.Colour.A;
        var isNear = Probe.Ray(
            Position + Vector3.UnitY, -Vector3.UnitY, k_ShadowHeight + 1, m_groundLayer, out var ground, triggers: false);
        var share = isNear ? Math.Clamp(1 - (ground.Distance - 1) / k_ShadowHeight, 0, 1) : 0;
        shadow.Colour = shadow.Colour.WithAlpha(m_ShadowStrength.Value * share);
    }

    protected override void OnInitRender(BaseRender pRenderType)
    {
        base.OnInitRender(pRenderType);
        m_Shadow = pRenderType.Object.GetInTree<PerformaceRegister>(includeInactive: true)?.m_Shadow.FirstOrDefault();
    }
}
