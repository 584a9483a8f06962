/*
 * Represents a registered room on the game server's side. Its requests go through Svm.Server.Rooms
 * over the connection given at construction. In the other direction, the master server's question
 * whether a player may enter reaches a static handler, which finds the controller by room id and
 * lets it answer. The answer comes from the access provider or, without one, from the default that
 * admits the player. If neither has answered in time, the master server gets a timeout.
 */
namespace Ironvale.MasterServer.Modules.Games;

/// <summary>A room (a match on a game server) that is registered at the master server.</summary>
public sealed class RoomController
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(RoomController), LogLevel.Warn);

    private RoomAccessProvider? _accessProvider;

    internal RoomController(int roomId, IClientSocket connection, RoomOptions options)
    {
        RoomId = roomId;
        Connection = connection;
        Options = options;
        // A connection has only one such handler, so it finds the room by the id in the message.
        connection.SetHandler(
            SvmOpCodes.ProvideRoomAccessCheck, new(Sender.PresentMaster(connection), 10_000, 5000), HandleProvideRoomAccessCheck);
    }

    public int RoomId { get; }

    public IClientSocket Connection { get; }

    public RoomOptions Options { get; private set; }

    /// <summary>Sets the function that decides which players may enter. Without one, every player may.</summary>
    public void SetAccessProvider(RoomAccessProvider provider) => _accessProvider = provider;

    /// <summary>Asks the master server to which player a token belongs.</summary>
    public void ValidateAccess(string token, RoomAccessValidateCallback callback) =>
        Svm.Server.Rooms.ValidateAccess(RoomId, token, callback, Connection);

    /// <summary>
    /// The caller isn't told of a failure, which is only logged.
    /// </summary>
    public void PlayerLeft(int peerId) =>
        Svm.Server.Rooms.NotifyPlayerLeft(RoomId, peerId, (isSuccessful, error) =>
        {
            if (!isSuccessful)
                Logger.Error(error ?? $"The master was not told that peer {peerId} left room {RoomId}.");
        }, Connection);

    /// <summary>
    /// Sends the current options again, for callers that have changed them in place.
    /// </summary>
    public void SaveOptions() => SaveOptions(Options);

    public void SaveOptions(RoomOptions options) =>
        SaveOptions(options, LogResult($"Room {RoomId} options changed successfully"));

    /// <summary>
    /// The new options replace the old only once the master server has accepted them. This happens
    /// before the callback, which can therefore already read them from Options.
    /// </summary>
    public void SaveOptions(RoomOptions options, SuccessCallback callback) =>
        Svm.Server.Rooms.SaveOptions(RoomId, options, (isSuccessful, error) =>
        {
            if (isSuccessful)
                Options = options;
            callback(isSuccessful, error);
        }, Connection);

    public void MakePublic()
    {
        Options.IsPublic = true;
        SaveOptions();
    }

    /// <summary>Makes the room public. The callback is called even if the master server refuses.</summary>
    public void MakePublic(Action callback)
    {
        Options.IsPublic = true;
        SaveOptions(Options, (_, _) => callback());
    }

    public void Destroy() => Destroy(LogResult($"Unregistered room successfully: {RoomId}"));

    /// <summary>
    /// Only asks the master server to remove the room; the result goes to the callback.
    /// </summary>
    public void Destroy(SuccessCallback callback) => Svm.Server.Rooms.DestroyRoom(RoomId, callback, Connection);

    /// <summary>
    /// Makes the callback for the overloads whose callers don't want the result themselves.
    /// </summary>
    private static SuccessCallback LogResult(string success) => (isSuccessful, error) =>
    {
        if (isSuccessful)
            Logger.Debug(success);
        else
            Logger.Error(error);
    };

    /// <summary>
    /// Static because it serves all rooms of the connection: the last one registered must not
    /// receive the questions meant for the others.
    /// </summary>
    private static void HandleProvideRoomAccessCheck(IIncommingMessage message)
    {
        var question = message.Deserialize(new RoomAccessProvideCheckPacket());
        if (Svm.Server.Rooms.GetRoomController(question.RoomId) is { } controller)
            controller.Answer(message, question);
        else
            message.Respond($"There's no room controller with room id {question.RoomId}", ResponseStatus.NotHandled);
    }

    /// <summary>
    /// Exactly one response is sent, by whichever comes first, GiveAccess or GiveUp. Both share
    /// isAnswered, which they set before they respond.
    /// </summary>
    private void Answer(IIncommingMessage message, RoomAccessProvideCheckPacket question)
    {
        var isAnswered = false;
        // Read once, so that the timer and the log message agree even if the setting changes while
        // the provider is working.
        var patience = Svm.Server.Rooms.AccessProviderTimeout;
        var requester = new UsernameAndPeerIdPacket { PeerId = question.PeerId, Username = question.Username };
        (_accessProvider ?? GiveDefaultAccess)(requester, GiveAccess);
        // A provider that answers immediately, as the default one does, needs no timer.
        if (!isAnswered)
            SvTimer.AfterSeconds(patience, GiveUp);

        // May be called again or after the timeout; only the first answer counts. A null access
        // means refusal, and a refusal without a reason is sent as an empty text.
        void GiveAccess(RoomAccessPacket? access, string? error)
        {
            if (isAnswered)
                return;
            isAnswered = true;
            if (access is null)
            {
                message.Respond(error ?? "", ResponseStatus.Failed);
                return;
            }
            message.Respond(access, ResponseStatus.Success);
            Logger.Trace($"Room controller gave address to peer {question.PeerId}:{access}");
        }

        // The timer isn't stopped by an answer, so this also runs after a late but timely one and
        // must then do nothing.
        void GiveUp()
        {
            if (isAnswered)
                return;
            isAnswered = true;
            message.Respond(Refusals.NoAccessInTime, ResponseStatus.Timeout);
            Logger.Error($"Access provider took longer than {patience} seconds to provide access. " +
                "If it's intended, increase the threshold at Svm.Server.Rooms.AccessProviderTimeout");
        }
    }

    /// <summary>
    /// Each call makes a new token, because the master server keeps waiting players by token and
    /// two with the same one would replace each other. The player limit isn't checked here;
    /// RegisteredRoom does that before it asks.
    /// </summary>
    private void GiveDefaultAccess(UsernameAndPeerIdPacket requester, RoomAccessProviderCallback giveAccess) =>
        giveAccess(new RoomAccessPacket
        {
            RoomIp = Options.RoomIp,
            RoomPort = Options.RoomPort,
            Properties = Options.Properties,
            RoomId = RoomId,
            SceneName = Scenes.ActiveName,
            Token = Guid.NewGuid().ToString(),
        }, null);
}
