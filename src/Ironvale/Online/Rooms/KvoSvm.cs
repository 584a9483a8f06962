namespace Ironvale.Online.Rooms;

public static class KvoSvm
{
    /// <summary>The key of the match's id in the properties of a room.</summary>
    public const string k_MatchIDGuid = "MatchID";
}
