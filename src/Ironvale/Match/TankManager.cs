namespace Ironvale.Match;

/// <summary>What a peer knows of one tank of the match: its parts, who drives it, and how often it died.</summary>
public sealed partial class TankManager
{
    public enum LandState { Patrol, Hold }

    /// <summary>The player's name in the player's colour.</summary>
    public string m_ColoredPlayerText { get; private set; } = "";

    public required SceneObject m_Instance { get; init; }

    /// <summary>Whether it drives itself now.</summary>
    public bool m_IsBot { get; private set; }

    public PlayerIdentity? m_PlayerIdentity { get; private set; }

    /// <summary>Whether it was made for a person, whoever drives it now.</summary>
    public bool isHumanPlayer { get; private set; }

    public int deadCount { get; private set; }

    /// <summary>Where a bot may drive, seen from above.</summary>
    public Rect maxBound { get; set; }

    public LandState landState { get; set; }

    public string GetName() => m_PlayerIdentity?.m_PlayerName ?? "";
}
