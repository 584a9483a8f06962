using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Shields;

/// <summary>
/// The bubble around a unit with a shield. Its brightness shows the shield's level. Hits on it are passed on to the unit's
/// health, which also shows and hides the bubble.
/// </summary>
public sealed class shield : Component, IOwner
{
    /// <summary>The size of the bubble relative to the owner's model.</summary>
    private const float k_Room = 1.2f;

    private static readonly int Gamma = PropertySet.Id("_Gamma");

    private MeshRenderer m_Renderer = null!;
    private Collider? m_collider;
    private float m_value;
    private float m_MaxValue;

    /// <summary>The component on the bubble's collider that passes hits on.</summary>
    public HealthProxy healthProxy { get; set; } = null!;

    /// <summary>The brightness at the full level.</summary>
    public float m_maxGame { get; set; } = 4;

    public SceneObject? owner { get; private set; }

    /// <summary>The level at which the bubble has its full brightness.</summary>
    public float maxValue { get => m_MaxValue; set => Change(ref m_MaxValue, value); }

    public float value { get => m_value; set => Change(ref m_value, value); }

    public void SetLeader(SceneObject? leader) => owner = leader;

    /// <summary>Puts the bubble around its owner, and passes hits on to a health component.</summary>
    /// <param name="pOwner">The unit that the bubble surrounds.</param>
    /// <param name="pHealth">The health that takes the hits.</param>
    /// <param name="pSize">The longest side of the owner in metres.</param>
    /// <param name="pMaxShieldLevel">The level at which the bubble has its full brightness.</param>
    /// <param name="pShieldLevel">The present level.</param>
    public void ShowShield(SceneObject pOwner, HealthCustom pHealth, float pSize, float pMaxShieldLevel, float pShieldLevel)
    {
        ResetDefaults();
        owner = pOwner;
        Fit(pSize);
        healthProxy.m_HealthRef = pHealth;
        maxValue = pMaxShieldLevel;
        value = pShieldLevel;
    }

    /// <summary>Adapts the size to an owner with this longest side in metres.</summary>
    public void Fit(float pSize) => Object.LocalScale = Vector3.One * (pSize * k_Room);

    /// <summary>Lets shots through and makes the bubble dark. The next use of the bubble undoes both.</summary>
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
