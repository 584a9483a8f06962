using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Modules.Lobbies;
using Ironvale.Match;
using Ironvale.Profile;
using Ironvale.UI.Framework;

namespace Ironvale.Online;

/// <summary>
/// A member of the player's lobby, with what the other members and the game server must know about that member. Changes that this
/// device's player makes in one frame are sent to the master server together. The rows of the lobby panel derive from this class.
/// </summary>
public partial class LobbyUserEntry : Component
{
    private string m_playerName = "";
    private Color m_playerColor = Color.White;
    private VehicleData m_VehicleData = new("");
    private byte m_patent;
    private string m_UserID = "";
    private bool m_sendMyProperties;

    /// <summary>Whether the object survives scene loads.</summary>
    public bool m_dontDestroyOnLoad { get; set; }

    /// <summary>Where the member is while the lobby waits: "garage", "repair", or empty for the lobby itself.</summary>
    public string Whereabouts { get; private set; } = "";

    /// <summary>The player's number on this device.</summary>
    public short m_PlayerControllerId { get; set; }

    /// <summary>Whether the member is this device's player.</summary>
    public bool isLocalPlayer { get; set; }

    /// <summary>
    /// Whether the member is the master of the lobby, who may start its match. The lobbies that players open have no master.
    /// </summary>
    public bool isMaster { get; set; }

    /// <summary>The master server's last data about the member; null before the first.</summary>
    public LobbyMemberData? rawData { get; set; }

    public string playerName { get => m_playerName; set => OnMyName(value); }

    public Color playerColor { get => m_playerColor; set => OnMyColor(value); }

    public VehicleData vehicleData { get => m_VehicleData; set => OnVehicle(value); }

    /// <summary>The member's rank.</summary>
    public byte patent { get => m_patent; set => OnPatent(value); }

    /// <summary>The id of the member's profile; only known for this device's player.</summary>
    public string userID => m_UserID;

    public short playerControllerId => m_PlayerControllerId;

    public bool readyToBegin => rawData is { IsReady: true };

    /// <summary>Sets only the id, and sends nothing. A fixed name that nothing uses.</summary>
    public void SetUserID(string id) => m_UserID = id;

    /// <summary>Reports to the lobby that this device's player is ready.</summary>
    public void SendReadyToBeginMessage()
    {
        if (readyToBegin)
            return;
        LobbyManager.Instance?.SetUserReady(true, (isSuccessful, error) =>
        {
            if (isSuccessful)
                return;
            WindowsManager.Instance?.DisplayErroMessage(error ?? "");
            if (this.IsAlive())
                OnReadyRefused();
        });
    }

    /// <summary>Called when the lobby didn't accept that the player is ready. The player can try again.</summary>
    protected virtual void OnReadyRefused() { }

    /// <summary>Sends all properties of this device's player to the lobby.</summary>
    public void CmdPrefabChanged() => LobbyManager.Instance?.SetMyProperties(getProperts());

    /// <summary>Called when the entry turns out to be that of this device's player.</summary>
    public virtual void OnStartLocalPlayer() => SetupLocalPlayer();

    /// <summary>Called when the entry was added to the lobby.</summary>
    public virtual void OnClientEnterLobby() { }

    /// <summary>
    /// Called when the member became ready or stopped being so. When this device's player becomes ready, the properties for the
    /// next match are sent. If a match is already loaded on this device, it is then asked for a tank.
    /// </summary>
    public virtual void OnClientReady(bool readyState)
    {
        if (readyState && isLocalPlayer)
            LobbyManager.Instance?.SetMyRoundProperts(getProperts(), JoinRunningMatch);
    }

    protected override void OnCreated()
    {
        if (m_dontDestroyOnLoad)
            Object.SurviveSceneLoads();
        if (PlayerDataManager.Instance is { } data)
            data.onRenameKeyUser += Instance_onRenameKeyUser;
    }

    protected override void OnFrame()
    {
        if (!m_sendMyProperties || !isLocalPlayer)
            return;
        m_sendMyProperties = false;
        CmdPrefabChanged();
    }

    protected override void OnDestroyed()
    {
        if (PlayerDataManager.Instance is { } data)
            data.onRenameKeyUser -= Instance_onRenameKeyUser;
    }

    /// <summary>Takes over the new id when the player has signed in.</summary>
    protected virtual void Instance_onRenameKeyUser(string fromUser, string toUser)
    {
        if (fromUser == m_UserID)
            m_UserID = toUser;
    }

    /// <summary>Takes over the player's selected vehicle, name and rank.</summary>
    protected virtual void SetupLocalPlayer()
    {
        if (PlayerDataManager.Instance is not { } data)
            return;
        // A player whom friends invite before the tutorial has no tank yet, so the player gets one now.
        StarterKit.GiveAndTell(data);
        var id = data.SelectedTank;
        var owned = data.GetUnlockedTank(id);
        m_UserID = data.CurrentUserID;
        if (m_playerName.Length == 0)
            OnMyName(PlayerCard.CleanName(data.PlayerName));
        OnVehicle(new VehicleData(
            id, isLock: false, data.SelectedDecal(id, pPatentDecal: true), owned.selectedSkin ?? "", owned.durability));
        OnPatent((byte)Math.Clamp(data.Level, byte.MinValue, byte.MaxValue));
    }

    protected virtual void OnMyName(string name)
    {
        m_sendMyProperties |= name != m_playerName;
        m_playerName = name;
    }

    protected virtual void OnMyColor(Color color)
    {
        m_sendMyProperties |= color != m_playerColor;
        m_playerColor = color;
    }

    protected virtual void OnVehicle(VehicleData vehicle)
    {
        m_sendMyProperties |= vehicle != m_VehicleData;
        m_VehicleData = vehicle;
    }

    protected virtual void OnPatent(byte rank)
    {
        m_sendMyProperties |= rank != m_patent;
        m_patent = rank;
    }

    protected virtual void OnWhereabouts(string place) => Whereabouts = place;

    private void JoinRunningMatch(ResponseStatus status, IIncommingMessage response)
    {
        if (status != ResponseStatus.Success)
            WindowsManager.Instance?.DisplayErroMessage(response.AsString());
        else if (GameManager.Instance is { } match)
            match.addLocalPlayerLanvex(m_PlayerControllerId);
    }
}
