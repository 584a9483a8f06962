namespace Ironvale.Match.Rules;

/// <summary>A side of a team match. All of its tanks have its colour.</summary>
public sealed class Team(string m_teamName, Color m_teamColor)
{
    public Color TeamColor => m_teamColor;

    public string TeamName => m_teamName.ToUpperInvariant();

    public string ColoredName => $"<color=#{m_teamColor.ToHex()[..6]}>{TeamName}</color>";

    public int Score { get; private set; }

    public void IncrementScore() => Score++;

    public string GetScoreText() => $"<color=#{m_teamColor.ToHex()[..6]}>{m_teamName} : {Score}</color>";
}
