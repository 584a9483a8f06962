using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Security;

namespace Ironvale.Players;

public sealed partial class PlayersModule
{
    // The longest request of a device on which no player has signed in, in bytes.
    private const int LongestOfStranger = 64 * 1024;

    // The most bytes of a device's public key.
    private const int LongestKey = 200;

    private void HandleHello(IIncommingMessage message)
    {
        if (message.Peer.HasExtension<PlayersSession>())
        {
            message.Respond("The device has a key already", ResponseStatus.Failed);
            return;
        }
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
        var longest = session.Visitor.User is null ? LongestOfStranger : PublicRules.LongestRequest;
        if (session.Request.Length + part.Length > longest)
        {
            Complain(session, "has sent too long a request");
            message.Peer.Disconnect("too long a request");
            return;
        }
        if (!session.Request.Add(part))
            return;
        var closed = session.Request.Take();
        message.Work(() => Run(session, line, closed), answer =>
        {
            session.Answer = new Queue<byte[]>(answer.Parts);
            Relist(session);
            if (answer.Complaint is { } complaint)
                Complain(session, complaint);
            if (answer.HasChanged)
                TellOthers(session);
            // What was confirmed to a player outlives a power failure.
            m_service!.File.WhenSafe().ContinueWith(
                _ => GameLoop.Post(() => Answer(message, session)), TaskScheduler.Default);
        });
    }

    /// <summary>Sends the next part of the answer.</summary>
    private static void Answer(IIncommingMessage message, PlayersSession session)
    {
        if (session.Answer.TryDequeue(out var part))
            message.Respond(part, ResponseStatus.Success);
        else
            message.Respond("There is no further part", ResponseStatus.Failed);
    }

    /// <summary>Answers a request. Runs on a worker thread.</summary>
    private (byte[][] Parts, bool HasChanged, string? Complaint) Run(PlayersSession session, SecretLine line, byte[] closed)
    {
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
            answer = Refusal.Write(e);
            complaint = e.Error is CloudError.PermissionDenied or CloudError.TooMany ? $"was refused: {e.Message}" : null;
        }
        return (Parts.Split(line.Close(answer), Parts.LongestToDevice), request is SaveRequest && complaint is null, complaint);
    }

    /// <summary>Tells the player's other devices that they should look for newer data.</summary>
    private void TellOthers(PlayersSession session)
    {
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
        if (peer.GetExtension<PlayersSession>() is { } session)
            Relist(session);
    }
}
