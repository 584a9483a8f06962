using Ironvale.Combat.Damage;
using Ironvale.Engine.Audio;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>
/// Lets this device's player feel how his tank fares: red edges and a jolt for each hit, a heartbeat when little is left, dusk
/// and the way of the deadly shot at its end, light when it is back. Panels for the dead lie over it.
/// </summary>
public sealed partial class OwnMoments : Singleton<OwnMoments>
{
    private const float k_little = 0.3f;
    private const float k_beatSeconds = 0.9f;
    private const float k_quietSeconds = 0.4f;

    // Whoever has been told and isn't hit again hears it only from afar.
    private const float k_softHeart = 0.35f;

    private HealthCustom? m_health;
    private float m_pain;
    private float m_beat;

    // Since the last hit.
    private int m_beats;

    /// <summary>Red all around the screen.</summary>
    public Graphic m_Edges { get; set; } = null!;

    /// <summary>One beat, while little health is left.</summary>
    public AudioClip? m_HeartClip { get; set; }

    public AudioClip? m_DeathClip { get; set; }

    public AudioClip? m_ReturnClip { get; set; }

    // Once the server has gone, or has been found again, his old tank lies in the pool.
    private bool IsNearDeath => m_health.Alive() is { Object.ActiveInTree: true } health && !health.IsDeath()
        && health.currentHealth < health.GetStartingHealth() * k_little;

    public void TakeHit(HealthCustom health, float amount, SceneObject? byEnemy)
    {
        m_health = health;
        m_beats = 0;
        var share = Math.Clamp(amount / MathF.Max(health.GetStartingHealth(), 1), 0, 1);
        // Bullets that scratch are felt, but a shell is another thing.
        m_pain = MathF.Min(1, MathF.Max(m_pain, 0.25f + share * 3));
        Jolt(0.05f + share * 0.9f);
        // Little else is heard for a moment.
        var quiet = MathF.Min(6, 2 + share * 40);
        GameMixer.Field.Duck(quiet, k_quietSeconds);
        GameMixer.Music.Duck(quiet, k_quietSeconds);
        if (byEnemy.IsAlive() && byEnemy != health.Object)
            PointAt(health.Object, byEnemy.Position);
    }

    public void Kill() => Jolt(0.18f);

    protected override void OnFrame()
    {
        ShakeCamera();
        ShowDusk();
        LetKillerGo();
        m_pain = MathF.Max(0, m_pain - Clock.FrameTime * 0.8f);
        var alpha = m_pain;
        if (IsNearDeath)
        {
            m_beat += Clock.FrameTime / k_beatSeconds;
            if (m_beat >= 1)
            {
                m_beat %= 1;
                AudioManager.PlaySoundUI(m_HeartClip, MathF.Max(k_softHeart, 1 - m_beats++ * 0.08f));
            }
            alpha = MathF.Max(alpha, 0.35f + 0.3f * MathF.Exp(-m_beat * 4));
        }
        m_Edges.Color = m_Edges.Color.WithAlpha(alpha);
        m_Edges.Object.Active = alpha > 0.01f;
    }

    protected override void OnDisabled()
    {
        m_pain = 0;
        m_health = null;
        LetDayReturn(0);
    }
}
