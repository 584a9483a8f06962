/*
 * Runs a master server in memory and checks how it answers messages, starts its modules, takes its
 * port and is found again by clients. Connect gives a client, and Ask sends a request and returns
 * the answer, whose text form is the status followed by the message. The small modules at the end
 * write their names into Order when they are initialized, which makes the starting order visible.
 * Several tests depend on the default port 5000 being the one the master listens on.
 */
using System.Security.Cryptography;
using Ironvale.MasterServer.Tests.Network;

namespace Ironvale.MasterServer.Tests.Core;

public class ServerTests : MasterWorld
{
    /// <summary>
    /// Static because the modules are created from their type and have no reference to the test.
    /// The constructor empties it, as it outlives the single test.
    /// </summary>
    private static readonly List<string> Order = [];

    public ServerTests() => Order.Clear();

    [Fact]
    public void A_master_without_modules_answers_for_itself_and_refuses_the_rest()
    {
        // The same key stands here with levels 1 and 5, and the client is given 5. The key is
        // compared exactly, so "Key" gets nothing.
        Master.Permissions.AddRange([new("key", 1), new("other", 9), new("key", 5)]);
        Master.StartServer();
        var client = Connect();
        Assert.Equal(0, Ask(client, SvmOpCodes.RequestPermissionLevel).Number);
        Assert.Equal("Unauthorized: Invalid permission key", Ask(client, SvmOpCodes.RequestPermissionLevel, "Key").ToString());
        Assert.Equal(5, Ask(client, SvmOpCodes.RequestPermissionLevel, "key").Number);
        // Asking without a key tells the present level, which the successful request before has
        // raised for this connection.
        Assert.Equal(5, Ask(client, SvmOpCodes.RequestPermissionLevel).Number);
        Assert.Equal(Master.PeersByGuidLookup.Keys.Single(), new Guid(Ask(client, SvmOpCodes.PeerGuidRequest).Data));
        Assert.Equal("NotHandled: Internal Server Error", Ask(client, 77).ToString());

        // Sent without a callback, so nobody waits for an answer. The count stays at the six
        // answers to the requests above, which means an unknown message of this kind is passed
        // over in silence.
        client.SendMessage(77);
        GameLoop.StepFor(0.1);
        Assert.Equal(6, client.Received.Count);
        client.Disconnect();
        GameLoop.Step();
        Assert.Empty(Master.PeersByGuidLookup);
    }

    [Fact]
    public void A_handler_that_fails_is_answered_and_the_next_message_is_handled()
    {
        Master.StartServer();
        // The client learns only that something went wrong, while the text of the exception goes
        // to the log that Complaints holds.
        Master.SetHandler(1, TestTerms.Free, _ => throw new InvalidOperationException("on purpose"));
        Master.SetHandler(2, TestTerms.Free, message => message.Respond("fine", ResponseStatus.Success));
        var client = Connect();
        Assert.Equal("Error: Internal Server Error", Ask(client, 1).ToString());
        Assert.Equal("Success: fine", Ask(client, 2).ToString());
        Assert.Contains(Complaints, text => text.Contains("on purpose"));
    }

    /// <summary>
    /// With "a long name" the body stays within 30 bytes but the text has 11 letters instead of at
    /// most 8, so reading it fails inside the handler and is answered like any failing handler. The
    /// longest text has 51 letters, so the message is refused for its size. The late guest is an
    /// allowed sender, but While is false for him.
    /// </summary>
    [Theory]
    [InlineData("guest", "name", "Success: name")]
    [InlineData("stranger", "name", "Unauthorized: Only guests")]
    [InlineData("guest", "a long name", "Error: Internal Server Error")]
    [InlineData("guest", "a name that is longer than the whole message may be", "Invalid: The message is too long")]
    [InlineData("late guest", "name", "Failed: Unknown error")]
    public void A_message_reaches_its_handler_only_if_it_keeps_to_its_terms(string who, string text, string answer)
    {
        Master.StartServer();
        var client = Connect();
        var guests = new Sender(_ => who != "stranger", "Only guests");
        Master.SetHandler(
            1, new(guests, LongestBody: 30, LongestText: 8) { While = () => who != "late guest" },
            static message => message.Respond(message.Deserialize(new StringPairPacket()).A, ResponseStatus.Success));
        Assert.Equal(answer, Ask(client, 1, new StringPairPacket { A = text }).ToString());
    }

    [Fact]
    public void An_answer_to_a_message_that_asked_for_none_reaches_the_clients_handler()
    {
        Master.StartServer();
        Master.SetHandler(2, TestTerms.Free, static message => message.Respond("fine", ResponseStatus.Success));
        var client = Connect();
        var heard = 0;
        client.SetHandler(2, TestTerms.Free, _ => heard++);
        // This answer goes to the callback of the request. Only the answer to the plain message
        // below has no callback to go to and so reaches the handler.
        Ask(client, 2);
        client.SendMessage(2);
        GameLoop.StepFor(0.1);
        Assert.Equal(1, heard);
    }

    [Fact]
    public void A_client_has_one_key_which_a_public_key_of_a_usable_size_asks_for()
    {
        Master.StartServer();
        var client = Connect();
        using var huge = RSA.Create(4096);
        // A key of 4096 bits is refused with an error, while one of RsaKeySize is accepted.
        Assert.Equal(ResponseStatus.Error, Ask(client, SvmOpCodes.AesKeyRequest, RsaPublicKey.Of(huge).ToJson()).Status);
        using var usual = RSA.Create(SvmSecurity.RsaKeySize);
        var first = Ask(client, SvmOpCodes.AesKeyRequest, RsaPublicKey.Of(usual).ToJson());
        Assert.Equal(ResponseStatus.Success, first.Status);
        // Asking again gives the same bytes as the first time, so a repeated request does not
        // change what the client already uses.
        Assert.Equal(first.Data, Ask(client, SvmOpCodes.AesKeyRequest, RsaPublicKey.Of(usual).ToJson()).Data);
    }

    [Fact]
    public void A_master_that_has_stopped_leaves_its_port_to_the_next()
    {
        Master.StartServer();
        Master.StopServer();
        // Both the static flag and the listening socket must be gone, or the second start would
        // find its port taken.
        Assert.Equal((false, null), (MasterServerBehaviour.IsMasterRunning, MemoryServerSocket.Find(5000)));
        Master.StartServer();
        Assert.True(MasterServerBehaviour.IsMasterRunning);
    }

    [Fact]
    public void Modules_start_after_what_they_depend_on_and_optional_ones_may_be_missing()
    {
        // Added in an order that does not fit the dependencies: NeedsBase comes first but can
        // start only after Derived, which counts as a Base.
        AddModule<NeedsBase>();
        AddModule<WantsMissing>();
        AddModule<NeedsMissing>();
        AddModule<Derived>();
        Master.StartServer();
        Assert.Equal([nameof(Derived), nameof(NeedsBase), nameof(WantsMissing)], Order);
        Assert.True(MasterServerBehaviour.IsMasterRunning);
        // The module whose dependency is missing is left out and reported, and the master runs all
        // the same.
        Assert.Contains(Complaints, text => text.Contains("failed to initialize") && text.Contains(nameof(NeedsMissing)));
        // Modules are also found by a base type.
        Assert.IsType<Derived>(Master.GetModule<Base>());
        Assert.Throws<InvalidOperationException>(() => Master.AddModule(AddModule<Derived>()));
    }

    [Fact]
    public void A_second_master_ends_itself_and_the_first_one_outlives_its_scene()
    {
        var second = new SceneObject("second").Add<MasterServerBehaviour>();
        // The master of MasterWorld already exists, so the new one is gone as soon as it has been
        // added.
        Assert.False(second.IsAlive());
        Scenes.Register("Next", () => new Next());
        Scenes.Load("Next");
        GameLoop.Step();
        Assert.True(Master.IsAlive() && MasterServerBehaviour.instance == Master);
    }

    [Fact]
    public void A_master_process_listens_on_its_port_one_frame_after_the_start()
    {
        // The existing master has to go first, or the new one would end itself as a second master.
        Master.Object.Destroy();
        Svm.Args = new SvmArgs(["test", "-svmStartMaster", "-svmMasterPort", "5001"]);
        var master = new SceneObject("master").Add<MasterServerBehaviour>();
        // Two steps are needed: the first frame starts the component, and the port is opened one
        // frame later.
        GameLoop.Step();
        GameLoop.Step();
        Assert.True(master.IsRunning);
        Assert.NotNull(MemoryServerSocket.Find(5001));
    }

    [Fact]
    public void A_master_whose_port_is_taken_does_not_claim_to_run()
    {
        // Holds the default port before the master tries to listen on it.
        new MemoryServerSocket().Listen(5000);
        Master.StartServer();
        Assert.False(Master.IsRunning || MasterServerBehaviour.IsMasterRunning);
    }

    [Fact]
    public void The_connection_to_the_master_is_tried_again_with_growing_waits()
    {
        var times = new List<double>();
        Svm.Connection.StatusChanged += status => times.Add(Math.Round(Clock.GameTime, 1));
        var connector = new SceneObject("connector").Add(new ConnectionToMaster { ConnectOnStart = true });
        GameLoop.StepFor(3);
        // After 3 seconds without a master the wait between two tries has grown to 2 seconds.
        Assert.Equal(2, connector.TimeToConnect);
        Master.StartServer();
        GameLoop.StepFor(3);
        Assert.True(Svm.Connection.IsConnected);
        // The master runs from second 3, but the connection notices only at its next try, at 3.8.
        // Success sets the wait back to 0.5 seconds.
        Assert.Equal([0.2, 3.8], times);
        Assert.Equal(0.5f, connector.TimeToConnect);

        Svm.Connection.Disconnect();
        // A connection that was ended on purpose is not taken up again.
        GameLoop.StepFor(10);
        Assert.False(Svm.Connection.IsConnected);
    }

    [Fact]
    public void A_server_looks_for_its_master_where_the_command_line_says()
    {
        // Must be set before the component is added, which takes its address and port from here.
        Svm.Args = new SvmArgs(["test", "-svmMasterIp", "1.2.3.4", "-svmMasterPort", "5001"]);
        var connector = new SceneObject("connector").Add<ConnectionToMaster>();
        Assert.Equal(("1.2.3.4", 5001), (connector.ServerIp, connector.ServerPort));
    }

    private abstract class Named : ServerModuleBehaviour
    {
        /// <summary>
        /// GetType gives the actual class, so Derived is written down under its own name though it
        /// inherits this method.
        /// </summary>
        public override void Initialize(IServer server) => Order.Add(GetType().Name);
    }

    private class Base : Named;

    private sealed class Derived : Base;

    private sealed class NeedsBase : Named
    {
        /// <summary>
        /// Dependencies are declared on creation, because the master must know them before it can
        /// decide in which order to initialize.
        /// </summary>
        protected override void OnCreated() => AddDependency<Base>();
    }

    private sealed class WantsMissing : Named
    {
        protected override void OnCreated() => AddOptionalDependency<Next>();
    }

    private sealed class NeedsMissing : Named
    {
        protected override void OnCreated() => AddDependency<Next>();
    }

    /// <summary>
    /// Serves as the scene to change to and, as it is no module, also as the dependency that can
    /// not be found.
    /// </summary>
    private sealed class Next : Scene
    {
        protected override IEnumerable<float> Build() => [];
    }
}
