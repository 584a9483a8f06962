using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Shields;

/// <summary>
/// The bubble around something with a shield: shines as brightly as the shield is strong, and passes what hits it on to the
/// owner's health, which also shows and hides it.
/// </summary>
public sealed class shield : Component, IOwner
{
    /// <summary>How much larger than its owner's model the bubble is.</summary>
    private const float k_Room = 1.2f;

    private static readonly int Gamma = PropertySet.Id("_Gamma");

    private MeshRenderer m_Renderer = null!;
    private Collider? m_collider;
    private float m_value;
    private float m_MaxValue;

    /// <summary>Sits on the bubble's collider.</summary>
    public HealthProxy healthProxy { get; set; } = null!;

    /// <summary>The brightness at full level.</summary>
    public float m_maxGame { get; set; } = 4;

    [NotAuthored] public SceneObject? owner { get; private set; }

    /// <summary>The level at which the bubble shines fully.</summary>
    [NotAuthored]
    public float maxValue { get => m_MaxValue; set => Change(ref m_MaxValue, value); }

    [NotAuthored]
    public float value { get => m_value; set => Change(ref m_value, value); }

    public void SetLeader(SceneObject? leader) => owner = leader;

    /// <summary>Puts the bubble around its owner and passes what hits it on to that health.</summary>
    /// <param name="pOwner">Whom it surrounds.</param>
    /// <param name="pHealth">What its hits do harm to.</param>
    /// <param name="pSize">The longest side of the owner, in metres.</param>
    /// <param name="pMaxShieldLevel">The level at which it shines fully.</param>
    /// <param name="pShieldLevel">The level now.</param>
    public void ShowShield(SceneObject pOwner, HealthCustom pHealth, float pSize, float pMaxShieldLevel, float pShieldLevel)
    {
        ResetDefaults();
        owner = pOwner;
        Fit(pSize);
        healthProxy.m_HealthRef = pHealth;
        maxValue = pMaxShieldLevel;
        value = pShieldLevel;
    }

    /// <summary>Makes room for an owner whose longest side has so many metres.</summary>
    public void Fit(float pSize) => Object.LocalScale = Vector3.One * (pSize * k_Room);

    /// <summary>Lets shots through and goes dark, until the pool has it back.</summary>
    public void Hide()
    {
        m_collider?.Enabled = false;
        value = 0;
    }

    public void ResetDefaults()
    {
        m_collider?.Enabled = true;
        owner = null;
    }

    protected override void OnCreated()
    {
        m_Renderer = Object.Require<MeshRenderer>();
        m_collider = Object.Get<Collider>();
    }

    private void Change(ref float level, float to)
    {
        if (Numbers.AreClose(level, to))
            return;
        level = to;
        m_Renderer.Properties.Set(Gamma, m_MaxValue > 0 ? m_value / m_MaxValue * m_maxGame : 0);
    }
}
