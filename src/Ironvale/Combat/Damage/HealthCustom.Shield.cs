using Ironvale.Combat.Rendering;
using Ironvale.Combat.Shields;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>The shield, which takes damage before the health does, and the bubble that shows it.</summary>
public partial class HealthCustom
{
    private const float k_BubbleFadeTime = 2;

    /// <summary>
    /// The owner's client asks the server for a shield, its level given by <see cref="NetworkUtil.Compress"/>. A host gets it at
    /// once.
    /// </summary>
    public readonly Action<ushort> CallCmdSetShieldLevel;

    private shield? m_Shield;

    /// <summary>Raised with the shield's level as a share of the starting health.</summary>
    public event Action<float>? shieldChanged;

    public Template? m_ShieldPrefab { get; set; }

    [NotAuthored] public float shieldLevel { get => m_ShieldLevel; set => m_ShieldLevel.Change(value); }

    public void SetShieldLevel(float pLevel) => shieldLevel = pLevel;

    /// <summary>What the shield leaves of the damage.</summary>
    private float TakeByShield(float pAmount)
    {
        if (m_ShieldLevel <= 0)
            return pAmount;
        var left = m_ShieldLevel - pAmount;
        shieldLevel = MathF.Max(left, 0);
        return MathF.Max(-left, 0);
    }

    private void OnShieldLevelChanged(float pLevel)
    {
        m_ShieldLevel.Value = pLevel;
        ShowHideShield(pLevel);
        shieldChanged?.Invoke(pLevel / startingHealth);
    }

    private void ShowHideShield(float pLevel)
    {
        if (pLevel <= 0)
            HideShield();
        else if (m_Shield.IsAlive())
            m_Shield.value = pLevel;
        else
            ShowShield(pLevel);
    }

    private void ShowShield(float pLevel)
    {
        if (m_ShieldPrefab is null || Pool.Find(Util.k_Pool) is not { } pool)
            return;
        var bubble = pool.Take(m_ShieldPrefab, Position, Rotation);
        m_Shield = bubble.Require<shield>();
        var size = Object.Get<RenderBase>()?.render.Alive()?.GetBounds(pIgnoreInactive: false).Size ?? Vector3.One;
        m_Shield.ShowShield(Object, this, MathF.Max(size.X, MathF.Max(size.Y, size.Z)), pLevel, pLevel);
        glueHelper.AddGlueCenter(Object, bubble);
    }

    private void HideShield()
    {
        if (m_Shield.IsAlive())
        {
            glueHelper.RemoveGlue(Object, m_Shield.Object);
            Pool.Find(Util.k_Pool)?.GiveBack(m_Shield.Object, k_BubbleFadeTime);
            m_Shield.Hide();
        }
        m_Shield = null;
    }

    private void CmdSetShieldLevel(ushort pLevel)
    {
        var level = NetworkUtil.DecompressFloat(pLevel);
        if (float.IsFinite(level))
            SetShieldLevel(level);
    }
}
