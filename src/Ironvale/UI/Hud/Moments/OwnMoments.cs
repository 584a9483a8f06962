using Ironvale.Combat.Damage;
using Ironvale.Engine.Audio;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>
/// Makes this device's player notice the state of the player's tank: red edges and a jolt at each hit, a heartbeat at low health,
/// darkness and the path of the deadly shot after the destruction, and light when the tank returns.
/// </summary>
public sealed partial class OwnMoments : Singleton<OwnMoments>
{
    private const float k_little = 0.3f;
    private const float k_beatSeconds = 0.9f;
    private const float k_quietSeconds = 0.4f;

    // The lowest volume of the heartbeat. It becomes softer while the player isn't hit again.
    private const float k_softHeart = 0.35f;

    private HealthCustom? m_health;
    private float m_pain;
    private float m_beat;

    // The number of heartbeats since the last hit.
    private int m_beats;

    /// <summary>The red edges of the screen.</summary>
    public Graphic m_Edges { get; set; } = null!;

    /// <summary>The sound of one heartbeat.</summary>
    public AudioClip? m_HeartClip { get; set; }

    public AudioClip? m_DeathClip { get; set; }

    public AudioClip? m_ReturnClip { get; set; }

    // After the connection to the server was lost, the player's old tank may still exist, but be inactive.
    private bool IsNearDeath => m_health.Alive() is { Object.ActiveInTree: true } health && !health.IsDeath()
        && health.currentHealth < health.GetStartingHealth() * k_little;

    /// <summary>Whether the player's tank was hit in the last second or so.</summary>
    public bool IsInPain => m_pain > 0;

    public void TakeHit(HealthCustom health, float amount, SceneObject? byEnemy)
    {
        m_health = health;
        m_beats = 0;
        var share = Math.Clamp(amount / MathF.Max(health.GetStartingHealth(), 1), 0, 1);
        // Light hits have a small effect, and a shell has a much greater one.
        m_pain = MathF.Min(1, MathF.Max(m_pain, 0.25f + share * 3));
        Jolt(0.05f + share * 0.9f);
        // Other sounds become quieter for a moment.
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
