using Ironvale.Engine.Multiplayer;
using Ironvale.Net;

namespace Ironvale.Match;

/// <summary>Who plays a tank, bots included, and how that player's tank looks.</summary>
public sealed partial class PlayerIdentity : KvoNetworkBehaviour
{
    public readonly Synced<Color> m_Color;
    public readonly Synced<string> m_UserID;
    public readonly Synced<string> m_PlayerName;

    /// <summary>From 1 on.</summary>
    public readonly Synced<byte> m_PlayerNumber;

    /// <summary>Negative for a bot.</summary>
    public readonly Synced<short> m_LocalID;

    private readonly Synced<string> m_Decal;
    private readonly Synced<string> m_Skin;
    private readonly Synced<byte> m_Durability;
    private readonly Synced<byte> m_patent;

    public PlayerIdentity()
    {
        var state = NewState();
        m_Color = state.Field<Color>(0x1);
        m_UserID = state.Field(0x2, initial: "");
        m_PlayerName = state.Field(0x4, initial: "");
        m_PlayerNumber = state.Field<byte>(0x8);
        m_LocalID = state.Field<short>(0x10);
        m_Decal = state.Field(0x20, initial: "");
        m_Skin = state.Field(0x40, initial: "");
        m_Durability = state.Field<byte>(0x80);
        m_patent = state.Field<byte>(0x100);
    }

    /// <summary>On the server. Clients see it in the leaderboard.</summary>
    public short m_Score { get; internal set; }

    /// <summary>The record of this tank; null before the match knows it.</summary>
    public TankManager? tankManager { get; internal set; }

    /// <summary>Ids of the decals, with semicolons between.</summary>
    public string decal { get => m_Decal; set => m_Decal.Value = value; }

    public string skin { get => m_Skin; set => m_Skin.Value = value; }

    /// <summary>From 0 to 100.</summary>
    public byte durability { get => m_Durability; set => m_Durability.Value = value; }

    /// <summary>The player's rank, from 1 on.</summary>
    public byte patent { get => m_patent; set => m_patent.Value = value; }

    /// <summary>Whether the badge of the rank is shown on the tank.</summary>
    public bool showPatentDecal { get; set; } = true;

    /// <summary>The flag that marks a leader; the tank's look sets it.</summary>
    public SceneObject? leaderFlag { get; set; }

    /// <summary>On the server: makes this player a leader, or no longer.</summary>
    public void SetLeader(bool leader) => throw new NotImplementedException();

    /// <summary>Shows the flag, if this player leads, and the name.</summary>
    public void ActivateLeaderFlag(bool active) => throw new NotImplementedException();

    /// <summary>On the server: notes a step towards an achievement in the profile on the player's own device.</summary>
    public void ReportAchievement(string id) => throw new NotImplementedException();
}
