using Ironvale.Combat.Items;
using Ironvale.Combat.Rendering;
using Ironvale.Combat.Shields;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Pooling;
using Ironvale.Net;

namespace Ironvale.Combat.Damage;

/// <summary>The shield, which takes damage before the health does, and the bubble around the unit that shows it.</summary>
public partial class HealthCustom
{
    private const float k_BubbleFadeTime = 2;

    /// <summary>
    /// On the owner's client: asks the server for a shield. The level is packed with <see cref="NetworkUtil.Compress"/>. If this
    /// process is also the server, the shield appears immediately.
    /// </summary>
    public readonly Action<ushort> CallCmdSetShieldLevel;

    private readonly Allowance m_Mending = new();
    private shield? m_Shield;

    // The shield's level before the owner's client changed it in this frame; negative if it hasn't.
    private float m_ShieldBeforeMending = -1;

    /// <summary>Raised with the shield's level as a share of the starting health.</summary>
    public event Action<float>? shieldChanged;

    public Template? m_ShieldPrefab { get; set; }

    public float shieldLevel { get => m_ShieldLevel; set => m_ShieldLevel.Change(value); }

    public void SetShieldLevel(float pLevel) => shieldLevel = pLevel;

    /// <summary>Adapts the bubble to a new model. A client may receive the shield before the model.</summary>
    public void FitShield()
    {
        if (m_Shield.IsAlive())
            m_Shield.Fit(MeasureModel());
    }

    /// <summary>Lets the shield absorb damage, and returns the damage that is left.</summary>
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
        m_Shield.ShowShield(Object, this, MeasureModel(), pLevel, pLevel);
        glueHelper.AddGlueCenter(Object, bubble);
    }

    /// <summary>Returns the length of the model's longest side in metres.</summary>
    private float MeasureModel()
    {
        var size = Object.Get<RenderBase>()?.render.Alive()?.GetBounds(pIgnoreInactive: false).Size ?? Vector3.One;
        return MathF.Max(size.X, MathF.Max(size.Y, size.Z));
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
        if (!float.IsFinite(level))
            return;
        if (FairPlay.IsOfStranger(this))
            level = MendByEquipment(level);
        SetShieldLevel(level);
    }

    /// <summary>
    /// Limits the level that a client requests to what its equipment can restore. When a new shield begins to grow, the client
    /// first sends the full level, which the bubble needs for its brightness, and then the real level in the same packet. So the
    /// gain is checked only after the whole packet has been handled.
    /// </summary>
    private float MendByEquipment(float pLevel)
    {
        if (OwnerShieldAutoRegeneration.Best is not { } best
            || Object.Get<SecondaryWeapon>()?.CanCarry(ArtefactType.ShieldAutoRegeneration) == false)
            return MathF.Min(pLevel, m_ShieldLevel);
        if (m_ShieldBeforeMending < 0)
        {
            m_ShieldBeforeMending = m_ShieldLevel;
            ExecuteAfterTime(0, () =>
            {
                m_Mending.PerSecond = best.m_amountRestorePerSecond * 1.1;
                m_Mending.Most = best.m_amountRestorePerSecond * 5;
                if (m_ShieldLevel > m_ShieldBeforeMending && !m_Mending.Take(m_ShieldLevel - m_ShieldBeforeMending))
                    SetShieldLevel(m_ShieldBeforeMending);
                m_ShieldBeforeMending = -1;
            });
        }
        return Math.Clamp(pLevel, 0, MathF.Max(best.m_maxShield, m_ShieldLevel));
    }
}
