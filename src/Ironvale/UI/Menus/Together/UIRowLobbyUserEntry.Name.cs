using Ironvale.Online;
using Ironvale.Profile;
using Ironvale.Services;

namespace Ironvale.UI.Menus;

// The player's name. Friends who have given themselves none are told apart by numbers, which they keep in the match.
public sealed partial class UIRowLobbyUserEntry
{
    // Who has written his name and stops there keeps nobody waiting.
    private const float k_secondsBetweenLetters = 5;

    private string? m_written;
    private double m_writtenAt;

    private static IEnumerable<LobbyUserEntry> Others =>
        LobbyManager.Instance?.users.Values.Where(static member => !member.isLocalPlayer) ?? [];

    /// <summary>Of two with the same name both devices agree who changes his, as with colours.</summary>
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

    /// <summary>Without an account that says how the player is called, he keeps the name.</summary>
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

    /// <summary>Whether letters still come.</summary>
    public bool IsWriting()
    {
        var text = m_nameField!.IsEditing ? m_nameField.Text : null;
        if (text != m_written)
            m_writtenAt = Clock.GameTime;
        m_written = text;
        return text is not null && !Clock.HasPassed(m_writtenAt, k_secondsBetweenLetters);
    }
}
