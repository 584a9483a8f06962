/*
 * Answers the two messages of a device: a hello, which agrees on a key, and requests, which need
 * that key. Requests arrive in parts that gather in the session; the last one sends the whole
 * through Run on a worker thread. The callback then stores the answer in the session, and the
 * device fetches its parts one by one with further messages. Whenever the stored parts change or
 * the connection ends, Hold must count them again, since m_held sums them by address.
 */
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Security;

namespace Ironvale.Players;

public sealed partial class PlayersModule
{
    // The most bytes that the master server keeps for the connections of one address.
    private const long MostHeld = 64 * 1024 * 1024;

    // The most bytes of a device's public key.
    private const int LongestKey = 200;

    /// <summary>
    /// The sum of Held over the sessions of each address. Addresses that hold nothing have no
    /// entry.
    /// </summary>
    private readonly Dictionary<string, long> m_held = [];

    private void HandleHello(IIncommingMessage message)
    {
        if (message.Peer.HasExtension<PlayersSession>())
        {
            message.Respond("The device has a key already", ResponseStatus.Failed);
            return;
        }
        // The session exists before its key does, so a second hello is refused even while the
        // first is being worked on, and requests are refused until Line is set.
        var session = message.Peer.AddExtension(
            new PlayersSession(message.Peer, (message.Peer as BasePeer)?.Address ?? ""));
        message.Peer.Disconnected += OnDisconnected;
        var theirs = message.AsBytes();
        message.Work(() =>
        {
            using var keys = SecretLine.MakeKeys();
            return (Line: SecretLine.Agree(keys, theirs), Key: keys.ExportSubjectPublicKeyInfo());
        }, made =>
        {
            session.Line = made.Line;
            message.Respond(made.Key, ResponseStatus.Success);
        });
    }

    private void HandleRequest(IIncommingMessage message)
    {
        if (message.Peer.GetExtension<PlayersSession>() is not { Line: { } line } session || !message.HasData)
        {
            message.Respond("The device has no key", ResponseStatus.Unauthorized);
            return;
        }
        var part = message.AsBytes();
        if (Parts.IsNext(part))
        {
            Answer(message, session);
            return;
        }
        // Checked before the part is added, so the gathered parts stay within the limit: with
        // 524,000 of 524,288 bytes there, a part of 288 still fits and one of 289 ends the
        // connection.
        if (session.Request.Length + part.Length > PublicRules.LongestRequest)
        {
            Dismiss(session, "has sent too long a request");
            return;
        }
        var isWhole = session.Request.Add(part);
        Hold(session);
        if (!isWhole)
            return;
        var closed = session.Request.Take();
        message.Work(() => Run(session, line, closed), answer =>
        {
            session.Answer = new Queue<byte[]>(answer.Parts);
            Hold(session);
            // The request may have signed a player in or out, which so far only the visitor shows.
            Relist(session);
            if (answer.Complaint is { } complaint)
                Complain(session, complaint);
            if (answer.HasChanged)
                TellOthers(session);
            // What was confirmed to a player outlives a power failure.
            m_service!.File.WhenSafe().ContinueWith(_ => GameLoop.Post(() =>
            {
                // The server may have ended meanwhile.
                if (this.IsAlive())
                    Answer(message, session);
            }), TaskScheduler.Default);
        });
    }

    /// <summary>Sends the next part of the answer.</summary>
    private void Answer(IIncommingMessage message, PlayersSession session)
    {
        if (session.Answer.TryDequeue(out var part))
            message.Respond(part, ResponseStatus.Success);
        else
            message.Respond("There is no further part", ResponseStatus.Failed);
        Hold(session);
    }

    /// <summary>
    /// Counts the memory that a connection needs for requests that aren't finished and answers that aren't fetched. If those of its
    /// address need too much together, it is closed.
    /// </summary>
    private void Hold(PlayersSession session)
    {
        var address = session.Visitor.Address;
        // A closed connection counts as zero, which gives back its share.
        var now = session.Peer.IsConnected ? session.Request.Length + session.Answer.Sum(static part => part.Length) : 0;
        // If an address holds 5,000 bytes, 2,000 of them for this session, which now needs 500,
        // the new sum is 3,500.
        var all = m_held.GetValueOrDefault(address) + now - session.Held;
        session.Held = now;
        m_held[address] = all;
        if (all == 0)
            m_held.Remove(address);
        // A connection that holds nothing isn't closed for what others at its address hold. Both
        // counts are stored by now, as the disconnection leads back here through OnDisconnected.
        if (all > MostHeld && now > 0)
            Dismiss(session, "doesn't finish its requests or fetch the answers");
    }

    /// <summary>
    /// The reason continues a sentence that starts with the player, because Complain puts it after
    /// the name and address.
    /// </summary>
    private static void Dismiss(PlayersSession session, string why)
    {
        Complain(session, why);
        session.Peer.Disconnect(why);
    }

    /// <summary>Answers a request. Runs on a worker thread.</summary>
    private (byte[][] Parts, bool HasChanged, string? Complaint) Run(PlayersSession session, SecretLine line, byte[] closed)
    {
        // Unpacking and reading stand outside the try, so what they throw leaves Run instead of
        // becoming a refusal.
        using var text = line.Unpack(closed);
        var request = PlayersRequest.Read(text);
        string answer;
        string? complaint = null;
        try
        {
            if (session.Visitor.Device.Length == 0 && request is not EnterRequest)
                throw new CloudException(CloudError.PermissionDenied, "The device hasn't presented itself.");
            (answer, complaint) = request.AnswerAsText(m_service!, session.Visitor);
        }
        catch (CloudException e)
        {
            // A refusal is encrypted and split like any other answer, so its parts go out with the
            // status Success.
            answer = Refusal.Write(e);
            complaint = e.Error is CloudError.PermissionDenied or CloudError.TooMany ? $"was refused: {e.Message}" : null;
        }
        return (Parts.Split(line.Close(answer), Parts.LongestToDevice), request is SaveRequest && complaint is null, complaint);
    }

    /// <summary>Tells the player's other devices that they should look for newer data.</summary>
    private void TellOthers(PlayersSession session)
    {
        // User, not Player: a device keeps its account after signing out, and its saves still
        // concern the others.
        if (session.Visitor.User is not { } user)
            return;
        foreach (var other in PeersOf(user.Id))
        {
            if (other != session.Peer)
                other.SendMessage(PlayersOpCodes.Changed);
        }
    }

    /// <summary>Names a player in the log who tries what isn't allowed.</summary>
    internal static void Complain(PlayersSession session, string what)
    {
        if (!session.Peer.MayComplain())
            return;
        var who = session.Visitor.Player is { } player ? $"The player {player.Name}" : "A device without a player";
        var address = session.Visitor.Address is { Length: > 0 } known ? known : "this machine";
        Log.Warning($"{who} at {address} {what}");
    }

    private void OnDisconnected(IPeer peer)
    {
        peer.Disconnected -= OnDisconnected;
        if (peer.GetExtension<PlayersSession>() is not { } session)
            return;
        // Both calls rely on IsConnected being false by now: one sets the count to zero, the other
        // unlists the device and raises Left.
        Hold(session);
        Relist(session);
    }
}
