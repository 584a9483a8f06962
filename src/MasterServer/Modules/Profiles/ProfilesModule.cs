namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>
/// Keeps the profiles of all players who are logged in. It saves them soon after a change, sends changes to the players' clients,
/// and accepts changes from game servers.
/// </summary>
public partial class ProfilesModule : ServerModuleBehaviour
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(ProfilesModule));

    // The most bytes of a username.
    private const int LongestName = 400;

    private readonly Dictionary<string, ObservableServerProfile> _profiles = [];
    private readonly HashSet<string> _debouncedSaves = [];
    private readonly HashSet<string> _debouncedClientUpdates = [];
    private readonly Dictionary<string, Routine> _unloads = [];
    private AuthModule? _auth;

    /// <summary>Seconds of real time for which a profile is kept in memory after its player has disconnected.</summary>
    public float UnloadProfileAfter { get; set; } = 20;

    /// <summary>Seconds of real time between the first change of a profile and its saving.</summary>
    public float SaveProfileInterval { get; set; } = 1;

    /// <summary>
    /// Seconds of real time between the first change and the message to the client; with 0 it is sent in the next frame.
    /// </summary>
    public float ClientUpdateInterval { get; set; }

    /// <summary>The permission level that a connection needs to read and change the profiles of other players.</summary>
    public int EditProfilePermissionLevel { get; set; }

    /// <summary>
    /// Switches off the log entry about a client whose profile has another number of properties than the master server's.
    /// </summary>
    public bool IgnoreProfileMissmatchError { get; set; }

    /// <summary>The database; null if profiles aren't stored.</summary>
    public IProfilesDatabase? Database { get; set; }

    /// <summary>Creates the profiles. If it is null, they have no properties.</summary>
    public ProfileFactory? ProfileFactory { get; set; }

    public override void Initialize(IServer server)
    {
        Database = Svm.Server.DbAccessors.GetAccessor<IProfilesDatabase>();
        if (Database is null)
            Logger.Error("Profiles database implementation was not found");
        var editors = new Sender(HasPermissionToEditProfiles, "Invalid permission level");
        server.PeerDisconnected += OnPeerPlayerDisconnected;
        server.SetHandler(SvmOpCodes.ClientProfileRequest, MessageTerms.Number(Sender.Anybody), HandleClientProfileRequest);
        _auth = server.GetModule<AuthModule>();
        if (_auth is not null)
            _auth.LoggedIn += OnLoggedIn;
        server.SetHandler(
            SvmOpCodes.ServerProfileRequest, MessageTerms.Text(editors, LongestName), HandleGameServerProfileRequest);
        server.SetHandler(
            SvmOpCodes.UpdateServerProfile, new(editors with { Refused = ReportRefused }, 10_000, LongestName),
            HandleProfileUpdates);
    }

    protected override void OnCreated()
    {
        if (!DestroyIfExists())
            AddOptionalDependency<AuthModule>();
    }

    protected virtual ObservableServerProfile CreateProfile(string username, IPeer clientPeer)
    {
        var profile = ProfileFactory?.Invoke(username, clientPeer) ?? new ObservableServerProfile(username);
        profile.ClientPeer = clientPeer;
        return profile;
    }

    protected virtual bool HasPermissionToEditProfiles(IPeer peer) => Server!.HasPermission(peer, EditProfilePermissionLevel);

    private void OnLoggedIn(IUserExtension user)
    {
        var peer = user.Peer;
        // A profile that is still in memory may contain changes that haven't been saved.
        var profile = _profiles.GetValueOrDefault(user.Username) ?? CreateProfile(user.Username, peer);
        if (Database is null || _profiles.ContainsKey(user.Username))
            Finish();
        else
            Database.RestoreProfile(profile, Finish);

        void Finish()
        {
            // The player may have disconnected while the profile was loaded.
            if (!peer.IsConnected)
                return;
            // Saving starts only after the profile has been loaded. Otherwise an empty profile could replace the stored
            // one.
            if (_profiles.TryAdd(user.Username, profile))
                profile.ModifiedInServer += OnProfileChanged;
            profile.ClientPeer = peer;
            peer.AddExtension(new ProfileExtension(profile, peer));
        }
    }

    private void OnProfileChanged(ObservableServerProfile profile)
    {
        if (profile.ShouldBeSavedToDatabase && Database is not null && _debouncedSaves.Add(profile.Username))
            StartRoutine(Save(profile));
        if (_debouncedClientUpdates.Add(profile.Username))
            StartRoutine(SendUpdatesToClient(profile));
    }

    private IEnumerator<Wait?> Save(ObservableServerProfile profile)
    {
        yield return Wait.RealSeconds(SaveProfileInterval);
        _debouncedSaves.Remove(profile.Username);
        Database!.UpdateProfile(profile, static () => { });
        profile.UnsavedProperties.Clear();
    }

    private IEnumerator<Wait?> SendUpdatesToClient(ObservableServerProfile profile)
    {
        yield return ClientUpdateInterval > 0.01f ? Wait.RealSeconds(ClientUpdateInterval) : null;
        _debouncedClientUpdates.Remove(profile.Username);
        TellClient(profile);
    }

    private static void TellClient(ObservableServerProfile profile)
    {
        // Without a connected client the changes are dropped, because a client that connects later receives the whole
        // profile.
        if (profile is { HasDirtyProperties: true, ClientPeer: { IsConnected: true } client })
            client.SendMessage(SvmOpCodes.UpdateClientProfile, profile.GetUpdates(), DeliveryMethod.ReliableSequenced);
        profile.ClearUpdates();
    }

    private void OnPeerPlayerDisconnected(IPeer peer)
    {
        if (peer.GetExtension<ProfileExtension>() is { } extension)
            Unload(extension.Username);
    }

    private void Unload(string username)
    {
        // If the player has disconnected again, the time starts anew.
        if (_unloads.Remove(username, out var earlier))
            earlier.Stop();
        _unloads.Add(username, StartRoutine(Steps()));

        IEnumerator<Wait?> Steps()
        {
            yield return Wait.RealSeconds(UnloadProfileAfter);
            _unloads.Remove(username);
            if (_auth?.GetLoggedInUser(username) is null && _profiles.Remove(username, out var profile))
                profile.ModifiedInServer -= OnProfileChanged;
        }
    }
}
