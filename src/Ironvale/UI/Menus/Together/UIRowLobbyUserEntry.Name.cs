using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.UI.Menus;

// The player's name. Players who haven't chosen one get numbers to distinguish them, which they keep in the match.
public sealed partial class UIRowLobbyUserEntry
{
    // The seconds without a new letter after which the player no longer counts as writing.
    private const float k_secondsBetweenLetters = 5;

    private string? m_written;
    private double m_writtenAt;

    private static IEnumerable<LobbyUserEntry> Others =>
        LobbyManager.Instance?.users.Values.Where(static member => !member.isLocalPlayer) ?? [];

    /// <summary>
    /// Adds a number to this player's default name if another member has the same one. The devices of both players must agree on
    /// whose name changes: a player who is ready keeps the name, otherwise the order of the usernames decides.
    /// </summary>
    private void TellNameApart(LobbyUserEntry other)
    {
        if (readyToBegin || playerName != other.playerName || !playerName.StartsWith(DataStoreItem.defaultName)
            || !IsLater(other))
            return;
        var number = 2;
        while (Others.Any(member => member.playerName == $"{DataStoreItem.defaultName} {number}"))
            number++;
        playerName = $"{DataStoreItem.defaultName} {number}";
    }

    private bool IsLater(LobbyUserEntry other) =>
        other.readyToBegin || string.CompareOrdinal(other.rawData?.Username, rawData?.Username) < 0;

    /// <summary>
    /// Takes over the written name. It is also saved in the profile, unless the player has a name at the online-games service,
    /// which isn't the game's own server.
    /// </summary>
    private void OnNameChanged(string text)
    {
        var name = text.Trim();
        if (name.Length > 0 && name != Strings.NameOf(playerName))
        {
            playerName = name;
            if (SocialManager.Instance is not { authenticated: true })
                Player.PlayerName = name;
        }
        m_nameField!.Text = Strings.NameOf(playerName);
    }

    /// <summary>Whether the player is writing a name now.</summary>
    public bool IsWriting()
    {
        var text = m_nameField!.IsEditing ? m_nameField.Text : null;
        if (text != m_written)
            m_writtenAt = Clock.GameTime;
        m_written = text;
        return text is not null && !Clock.HasPassed(m_writtenAt, k_secondsBetweenLetters);
    }
}
