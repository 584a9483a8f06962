using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match;

namespace Ironvale.UI.Hud;

/// <summary>
/// Lets coins fly in an arc from the player's tank to a place on the screen, such as the number that counts them.
/// </summary>
public sealed class CoinStream : Component
{
    private const float k_flightSeconds = 0.9f;

    /// <summary>How far the arc rises above the straight way, as a share of its length.</summary>
    private const float k_arc = 0.24f;

    private UiRect? m_goal;
    private double m_since;
    private float m_seconds;

    /// <summary>The coins. They follow each other at equal distances.</summary>
    public Image[] m_Coins { get; set; } = [];

    /// <param name="goal">Where the coins arrive.</param>
    /// <param name="seconds">The seconds for which new coins start.</param>
    public void Fly(UiRect goal, float seconds)
    {
        m_goal = goal;
        m_seconds = seconds;
        m_since = Clock.GameTime;
    }

    protected override void OnDisabled()
    {
        m_goal = null;
        Hide();
    }

    protected override void OnLateFrame()
    {
        if (m_goal is null || Camera.Main is not { } camera || GameManager.OwnTank is not { } tank)
            return;
        var seen = camera.WorldToScreen(tank.m_Instance.Position);
        var from = new Vector2(seen.X, seen.Y);
        var to = m_goal.ScreenArea.Centre;
        var passed = (float)(Clock.GameTime - m_since) / k_flightSeconds;
        for (var i = 0; i < m_Coins.Length; i++)
        {
            // A coin that arrives starts again, as long as new ones may start.
            var flown = passed - (float)i / m_Coins.Length;
            var share = flown - MathF.Floor(flown);
            var isFlying = flown >= 0 && (passed - share) * k_flightSeconds <= m_seconds;
            m_Coins[i].Object.Active = isFlying;
            if (isFlying)
                m_Coins[i].Rect.Position = new Vector3(
                    Vector2.Lerp(from, to, share) + Rise(share, Vector2.Distance(from, to)), 0);
        }
        if (passed * k_flightSeconds > m_seconds + k_flightSeconds)
            m_goal = null;
    }

    private static Vector2 Rise(float share, float length) => new(0, 4 * share * (1 - share) * k_arc * length);

    private void Hide()
    {
        foreach (var coin in m_Coins)
            coin.Object.Active = false;
    }
}
