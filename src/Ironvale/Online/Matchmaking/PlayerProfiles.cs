using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Profiles;

namespace Ironvale.Online.Matchmaking;

/// <summary>
/// A part of the master server. It keeps what players have chosen for their next match, such as the vehicle, in their profiles.
/// Game servers read it there.
/// </summary>
public sealed class PlayerProfiles : ServerModuleBehaviour
{
    /// <summary>The key of the profile's only property, a table of texts.</summary>
    public const short SelectedVehicleProperty = 777;

    // The greatest number of entries (the game uses ten), and that of characters in all of them together. The limits protect the
    // master server's memory.
    private const int k_MostKeys = 50;
    private const int k_LongestTexts = 16_000;

    private static readonly Logger Logger = Svm.Create.Logger(nameof(PlayerProfiles));

    public LogLevel LogLevel { get; set; } = LogLevel.Warn;

    /// <summary>Creates the copy of a profile that a game server fills with the master server's data.</summary>
    public static ObservableServerProfile CreateProfileInServer(string username) => Build(username, null);

    public override void Initialize(IServer server)
    {
        if (server.GetModule<ProfilesModule>() is not { } profiles)
            return;
        server.SetHandler(CustomOpCodes.ProfileSetMyClientData, new(Sender.Player, 10_000, 10_000), HandleSetClientData);
        profiles.ProfileFactory = CreateProfileInServer;
    }

    protected override void OnCreated()
    {
        Logger.Level = LogLevel;
        AddOptionalDependency<ProfilesModule>();
    }

    private static ObservableServerProfile CreateProfileInServer(string username, IPeer? peer)
    {
        Logger.Debug($"CreateProfileInServer UserName {username} Peer {peer?.Id.ToString() ?? "null"}");
        return Build(username, peer);
    }

    private static ObservableServerProfile Build(string username, IPeer? peer)
    {
        var profile = new ObservableServerProfile(username, peer);
        profile.AddProperty(new ObservableDictionary(SelectedVehicleProperty));
        return profile;
    }

    private static void HandleSetClientData(IIncommingMessage message)
    {
        if (message.Peer.GetExtension<ProfileExtension>() is not { } player)
        {
            message.Respond("You're not logged in", ResponseStatus.Unauthorized);
            return;
        }
        Logger.Debug($"HandleSetClientData profileExtension UserName {player.Username} Peer {message.Peer.Id}");
        var property = player.Profile.GetProperty<ObservableDictionary>(SelectedVehicleProperty)!;
        var received = message.AsDictionary();
        var all = received.Concat(property.UnderlyingDictionary.Where(known => !received.ContainsKey(known.Key))).ToList();
        if (all.Count > k_MostKeys || all.Sum(static one => one.Key.Length + one.Value.Length) > k_LongestTexts)
        {
            message.Respond("Too many properties", ResponseStatus.Failed);
            return;
        }
        property.FromBytes(message.AsBytes());
        message.Respond(ResponseStatus.Success);
    }
}
