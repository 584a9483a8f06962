using System.Buffers.Binary;
using System.Net.WebSockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Ironvale.MasterServer.Core.Security;

namespace Ironvale.EndToEnd.Master;

/// <summary>
/// A websocket client that builds and reads the master server's messages itself, without the game's own client.
/// </summary>
internal sealed class RawClient : IDisposable
{
    private readonly ClientWebSocket socket = new();
    private readonly byte[] buffer = new byte[16 * 1024];

    private RawClient() => socket.Options.Proxy = null;

    public WebSocketCloseStatus? CloseStatus => socket.CloseStatus;

    public string? CloseDescription => socket.CloseStatusDescription;

    public static async Task<RawClient> Connect(int port, string path = "/w")
    {
        var client = new RawClient();
        await client.socket.ConnectAsync(new Uri($"ws://127.0.0.1:{port}{path}"), CancellationToken.None);
        return client;
    }

    /// <summary>Returns a frame of flags, operation code, length and data, then the request's id.</summary>
    public static byte[] Request(short opCode, int id, byte[] data)
    {
        var frame = new byte[11 + data.Length];
        frame[0] = 1;
        BinaryPrimitives.WriteInt16BigEndian(frame.AsSpan(1), opCode);
        BinaryPrimitives.WriteInt32BigEndian(frame.AsSpan(3), data.Length);
        data.CopyTo(frame, 7);
        BinaryPrimitives.WriteInt32BigEndian(frame.AsSpan(7 + data.Length), id);
        return frame;
    }

    public Task Send(byte[] frame) => socket.SendAsync(frame, WebSocketMessageType.Binary, true, CancellationToken.None);

    /// <summary>Sends a frame again and again until the server has stopped reading.</summary>
    public async Task SendUntilStuck(byte[] frame)
    {
        Task sent;
        do
            sent = Send(frame);
        while (await Task.WhenAny(sent, Task.Delay(1000)) == sent);
    }

    /// <summary>Returns the next frame, or an empty one at the end of the connection.</summary>
    public async Task<byte[]> Receive()
    {
        using var patience = new CancellationTokenSource(TimeSpan.FromMinutes(2));
        for (var count = 0; ;)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(count), patience.Token);
            if (part.MessageType == WebSocketMessageType.Close)
                return [];
            count += part.Count;
            if (part.EndOfMessage)
                return buffer[..count];
        }
    }

    /// <summary>Sends a request and returns the answer's data after checking the rest of the frame.</summary>
    public async Task<byte[]> Ask(short opCode, byte[] data, int status = 1)
    {
        const int id = 77;
        await Send(Request(opCode, id, data));
        var frame = await Receive();
        var length = BinaryPrimitives.ReadInt32BigEndian(frame.AsSpan(3));
        Assert.Equal((2, opCode, 7 + length + 5), (frame[0], BinaryPrimitives.ReadInt16BigEndian(frame.AsSpan(1)), frame.Length));
        Assert.Equal((id, status), (BinaryPrimitives.ReadInt32BigEndian(frame.AsSpan(7 + length)), frame[^1]));
        return frame[7..(7 + length)];
    }

    /// <summary>Requests the key with which this connection's login data is encrypted.</summary>
    public async Task<string> GetKey()
    {
        using var rsa = RSA.Create(512);
        var key = rsa.ExportParameters(false);
        var json = JsonSerializer.Serialize(
            new { Exponent = key.Exponent!.Select(b => (int)b), Modulus = key.Modulus!.Select(b => (int)b) });
        var secret = await Ask(32001, Encoding.UTF8.GetBytes(json));
        Assert.Equal(64, secret.Length);
        var text = Encoding.Unicode.GetString(rsa.Decrypt(secret, RSAEncryptionPadding.Pkcs1));
        Assert.Equal(8, text.Length);
        return text;
    }

    /// <summary>
    /// Logs in and returns the account's data. The login is encrypted with .NET's own classes instead of the game's.
    /// </summary>
    public async Task<byte[]> LogInAsGuest()
    {
        var text = await GetKey();
        using var aes = Aes.Create();
        aes.Key = Rfc2898DeriveBytes.Pbkdf2(text, Encoding.ASCII.GetBytes(SvmSecurity.Salt), 1000, HashAlgorithmName.SHA1, 32);
        // The login data is a list with one pair: "guest" and an empty text.
        byte[] login = [0, 0, 0, 1, 0, 5, .. "guest"u8, 0, 0];
        byte[] plain = [0, 0, 0, (byte)login.Length, .. login];
        return await Ask(32024, [16, 0, 0, 0, .. aes.IV, .. aes.EncryptCbc(plain, aes.IV)]);
    }

    /// <summary>
    /// Closes the websocket properly. Throws if the server ends the connection without closing its side properly.
    /// </summary>
    public Task Close() => socket.CloseAsync(WebSocketCloseStatus.NormalClosure, null, CancellationToken.None);

    /// <summary>Ends the connection immediately, without closing the websocket properly.</summary>
    public void Abort() => socket.Abort();

    public void Dispose() => socket.Dispose();
}
