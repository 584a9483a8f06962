using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.UI.Menus;

// Friends who have given themselves no name are told apart by numbers, which they keep in the match.
public sealed partial class UIRowLobbyUserEntry
{
    private static IEnumerable<LobbyUserEntry> Others =>
        LobbyManager.Instance?.users.Values.Where(static member => !member.isLocalPlayer) ?? [];

    /// <summary>Of two with the same name both devices agree who changes his, as with colours.</summary>
    private void TellNameApart(LobbyUserEntry other)
    {
        if (readyToBegin || playerName != other.playerName || !playerName.StartsWith(DataStoreItem.defaultName) || !IsLater(other))
            return;
        var number = 2;
        while (Others.Any(member => member.playerName == $"{DataStoreItem.defaultName} {number}"))
            number++;
        playerName = $"{DataStoreItem.defaultName} {number}";
    }

    private bool IsLater(LobbyUserEntry other) =>
        other.readyToBegin || string.CompareOrdinal(other.rawData?.Username, rawData?.Username) < 0;
}
