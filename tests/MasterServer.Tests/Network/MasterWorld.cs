/*
 * Replaces sockets, background threads and the process's arguments with versions that work inside
 * the test, then creates the master server. A derived test adds modules, starts the server and
 * reaches it through Connect and Ask. The overloads of Ask turn a packet, number or text into
 * bytes and pass them to the one that sends.
 */
using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Packets;
using Ironvale.MasterServer.Core.Peers;
using Ironvale.MasterServer.Core.Servers;

namespace Ironvale.MasterServer.Tests.Network;

/// <summary>
/// The base of tests with a master server and clients in the same process, which need no network. The test adds the modules and
/// then starts the server.
/// </summary>
public abstract class MasterWorld : World
{
    /// <summary>
    /// Field initializers run before the constructor's body, so this keeps the arguments from
    /// before the test, and Dispose can put them back.
    /// </summary>
    private readonly SvmArgs processArguments = Svm.Args;

    protected MasterWorld()
    {
        // The table of listening sockets is static. An entry left by an earlier test would keep
        // its port, because Listen doesn't replace it.
        MemoryServerSocket.Forget();
        BackgroundWork.Workers = new AtOnce();
        Svm.Advanced.ClientSocketFactory = () => new MemoryClientSocket();
        Svm.Advanced.ServerSocketFactory = () => new MemoryServerSocket();
        Svm.Args = new SvmArgs(["test"]);
        Master = new SceneObject("master").Add<MasterServerBehaviour>();
    }

    private protected MasterServerBehaviour Master { get; }

    public override void Dispose()
    {
        Svm.Args = processArguments;
        base.Dispose();
    }

    protected T AddModule<T>() where T : ServerModuleBehaviour, new() => AddModule(new T());

    protected T AddModule<T>(T module) where T : ServerModuleBehaviour =>
        new SceneObject(typeof(T).Name, Master.Object).Add(module);

    private protected static MemoryClientSocket Connect(string home = "")
    {
        var socket = new MemoryClientSocket { Home = home };
        // The master server must listen already; otherwise the socket stays in the Connecting
        // state.
        socket.Connect("127.0.0.1", 5000);
        return socket;
    }

    /// <summary>Sends a request and runs frames until it is answered, ten at most.</summary>
    private protected static Answer Ask(IMsgDispatcher from, short opCode, byte[]? data = null)
    {
        Answer? answer = null;
        from.SendMessage(opCode, data ?? [], (status, response) => answer = new Answer(status, response.AsBytes()));
        for (var i = 0; i < 10 && answer is null; i++)
            GameLoop.Step();
        // Reached without an answer if the reply takes longer than ten frames, for instance with a
        // large MemoryPeer.Lag.
        return answer ?? throw new InvalidOperationException($"Request {opCode} was not answered.");
    }

    private protected static Answer Ask(IMsgDispatcher from, short opCode, ISerializablePacket packet) =>
        Ask(from, opCode, packet.ToBytes());

    private protected static Answer Ask(IMsgDispatcher from, short opCode, int number) =>
        Ask(from, opCode, EndianBitConverter.Big.GetBytes(number));

    private protected static Answer Ask(IMsgDispatcher from, short opCode, string text) => Ask(from, opCode, text.ToBytes());
}
