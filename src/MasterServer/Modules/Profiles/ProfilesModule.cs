namespace Ironvale.MasterServer.Modules.Profiles;

/// <summary>
/// Holds the profile of every player who is logged in, saves it soon after it changes, and keeps the copies of the player's
/// client and of game servers in step.
/// </summary>
public partial class ProfilesModule : ServerModuleBehaviour
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(ProfilesModule));

    private readonly Dictionary<string, ObservableServerProfile> _profiles = [];
    private readonly HashSet<string> _debouncedSaves = [];
    private readonly HashSet<string> _debouncedClientUpdates = [];
    private readonly Dictionary<string, Routine> _unloads = [];
    private AuthModule? _auth;

    /// <summary>Seconds of real time that a profile waits for its player to come back.</summary>
    public float UnloadProfileAfter { get; set; } = 20;

    /// <summary>Seconds of real time between the first change and the save.</summary>
    public float SaveProfileInterval { get; set; } = 1;

    /// <summary>Seconds of real time between the first change and the message to the client; 0 for the next frame.</summary>
    public float ClientUpdateInterval { get; set; }

    /// <summary>What a connection needs to read and change other players' profiles.</summary>
    public int EditProfilePermissionLevel { get; set; }

    /// <summary>Accept clients that know other properties than the master, without complaint.</summary>
    public bool IgnoreProfileMissmatchError { get; set; }

    /// <summary>Null when nothing is stored.</summary>
    [NotAuthored]
    public IProfilesDatabase? Database { get; set; }

    /// <summary>Without one, profiles have no properties.</summary>
    [NotAuthored]
    public ProfileFactory? ProfileFactory { get; set; }

    public override void Initialize(IServer server)
    {
        Database = Svm.Server.DbAccessors.GetAccessor<IProfilesDatabase>();
        if (Database is null)
            Logger.Error("Profiles database implementation was not found");
        server.PeerDisconnected += OnPeerPlayerDisconnected;
        server.SetHandler(SvmOpCodes.ClientProfileRequest, HandleClientProfileRequest);
        _auth = server.GetModule<AuthModule>();
        if (_auth is not null)
            _auth.LoggedIn += OnLoggedIn;
        server.SetHandler(SvmOpCodes.ServerProfileRequest, HandleGameServerProfileRequest);
        server.SetHandler(SvmOpCodes.UpdateServerProfile, HandleProfileUpdates);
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
        // One from before may hold changes that are not stored yet.
        var profile = _profiles.GetValueOrDefault(user.Username) ?? CreateProfile(user.Username, peer);
        if (Database is null || _profiles.ContainsKey(user.Username))
            Finish();
        else
            Database.RestoreProfile(profile, Finish);

        void Finish()
        {
            // The store may have taken longer than the player stayed.
            if (!peer.IsConnected)
                return;
            // Not earlier, or changes of a profile that isn't filled yet would take the place of what is stored.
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
        // A client that comes later gets the whole profile, so these changes are dropped without one.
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
        // The last departure counts.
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
