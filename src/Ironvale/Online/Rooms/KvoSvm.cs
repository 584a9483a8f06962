namespace Ironvale.Online.Rooms;

public static class KvoSvm
{
    /// <summary>Under which a room tells the id of its match.</summary>
    public const string k_MatchIDGuid = "MatchID";
}
