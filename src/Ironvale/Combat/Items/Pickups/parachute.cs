using Ironvale.Combat.Rendering;
using Ironvale.Engine.Audio;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Pooling;
using Ironvale.Net;
using Ironvale.Performance;

namespace Ironvale.Combat.Items;

/// <summary>
/// A parachute. Soon after it has touched the ground, its shadow disappears. It can leave a mark where it lands.
/// </summary>
public class parachute : RenderBase, ITouchBegan
{
    private const float k_ShadowSeconds = 1.6f;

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

    protected override void OnInitRender(BaseRender pRenderType)
    {
        base.OnInitRender(pRenderType);
        m_Shadow = pRenderType.Object.GetInTree<PerformaceRegister>(includeInactive: true)?.m_Shadow.FirstOrDefault();
    }
}
