using Ironvale.Combat.Damage;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Mines;

/// <summary>
/// Makes a zone of an explosive also notice objects that stay in it. An object that was there before the explosive was armed
/// would not enter it again.
/// </summary>
public sealed class ContinuousDetector : Component, ITouchGoesOn
{
    private Collider m_Zone = null!;

    public Explosion m_Explosion { get; set; } = null!;

    public void OnTouchGoesOn(Touch touch)
    {
        if (touch.Own != m_Zone || m_Explosion.inDelayExplosion || m_Explosion.exploded)
            return;
        foreach (var area in m_Explosion.detectAreas)
        {
            if (area.m_Collider != m_Zone || !area.m_MaskLayer.IsInLayerMask(touch.Other.Object))
                continue;
            m_Explosion.OnTouchBegan(touch);
            return;
        }
    }

    protected override void OnCreated() => m_Zone = Object.Require<SphereCollider>();
}
