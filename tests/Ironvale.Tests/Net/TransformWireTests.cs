/*
 * Fixes the exact bytes of the pose messages, so that a change of format or numbering is noticed.
 * A wiretap on Alice notes the messages she sends and receives as hex text, and the tests compare
 * them with bodies written by hand. Other tests send such bodies themselves and look at what the
 * server makes of them. Flag and number of a pose belong together: the flag tells one round of 256
 * numbers from the next.
 */
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;
using Ironvale.Net;
using Ironvale.Peers;
using Ironvale.Tests.Match;

namespace Ironvale.Tests.Net;

/// <summary>
/// The messages that send an object's position and rotation (its pose), byte for byte. All numbers have their low byte first.
/// </summary>
public class TransformWireTests : PeerWorld
{
    /// <summary>
    /// The position (1, 2, -0.5) as three floats, the one that Sent gives the truck.
    /// </summary>
    private const string Place = "0000803F 00000040 000000BF";
    /// <summary>
    /// The velocity (3, 0, 4), also set in Sent.
    /// </summary>
    private const string Velocity = "00004040 00000000 00008040";

    private readonly Peer server;
    private readonly Peer alice;

    public TransformWireTests()
    {
        server = Add("server");
        alice = Add("alice");
        server.Do(() => Convoy.Match.Serve());
        alice.Do(() =>
        {
            // The wiretap is installed before Alice joins, so that it misses none of the match's
            // messages.
            Wiretap.Install();
            Convoy.Match.Join();
        });
        StepFor(0.1);
    }

    /// <summary>
    /// After id, flag and number come the position, in the 3D body mode the velocity, and then the
    /// angles of the chosen axes as whole degrees in 16 bits. Fractions are cut off: 10.5 becomes
    /// 0A00 (10) and 350.5 becomes 5E01 (350). The body mode adds the spin about the same axes, cut
    /// towards zero: -50.5 becomes CEFF (-50). For one or two axes, High gives the same form as
    /// Low.
    /// </summary>
    [Theory]
    [InlineData(TransformSyncMode.SyncTransform, AxisSyncMode.None, CompressionSyncMode.Low, "")]
    [InlineData(TransformSyncMode.SyncTransform, AxisSyncMode.AxisX, CompressionSyncMode.Low, "0A00")]
    [InlineData(TransformSyncMode.SyncTransform, AxisSyncMode.AxisY, CompressionSyncMode.High, "1400")]
    [InlineData(TransformSyncMode.SyncTransform, AxisSyncMode.AxisZ, CompressionSyncMode.Low, "5E01")]
    [InlineData(TransformSyncMode.SyncTransform, AxisSyncMode.AxisXY, CompressionSyncMode.Low, "0A00 1400")]
    [InlineData(TransformSyncMode.SyncTransform, AxisSyncMode.AxisXZ, CompressionSyncMode.Low, "0A00 5E01")]
    [InlineData(TransformSyncMode.SyncTransform, AxisSyncMode.AxisYZ, CompressionSyncMode.High, "1400 5E01")]
    [InlineData(TransformSyncMode.SyncTransform, AxisSyncMode.AxisXYZ, CompressionSyncMode.Low, "0A00 1400 5E01")]
    [InlineData(TransformSyncMode.SyncCharacterController, AxisSyncMode.AxisXYZ, CompressionSyncMode.Low, "0A00 1400 5E01")]
    [InlineData(TransformSyncMode.SyncRigidbody3D, AxisSyncMode.AxisY, CompressionSyncMode.Low, Velocity + "1400 2800")]
    [InlineData(
        TransformSyncMode.SyncRigidbody3D, AxisSyncMode.AxisXZ, CompressionSyncMode.Low, Velocity + "0A00 5E01 CEFF 0000")]
    public void A_pose_has_this_form(TransformSyncMode mode, AxisSyncMode axes, CompressionSyncMode compression, string rest)
    {
        Assert.Equal(Bytes("01 01 01" + Place + rest), Sent(mode, axes, compression, Rotations.FromEuler(10.5f, 20.5f, 350.5f)));
    }

    /// <summary>
    /// Without compression an angle is a float: 90 is 0000B442. Low cuts 359.9 to 359 (6701) and so
    /// never rounds up to a full turn. High packs all three axes together, here in five bytes where
    /// Low would need six.
    /// </summary>
    [Theory]
    [InlineData(AxisSyncMode.AxisXY, CompressionSyncMode.None, 90, "0000B442 00000000")]
    [InlineData(AxisSyncMode.AxisX, CompressionSyncMode.Low, 359.9f, "6701")]
    [InlineData(AxisSyncMode.AxisXYZ, CompressionSyncMode.High, 0, "FB 000208E0")]
    public void A_rotation_has_this_form(AxisSyncMode axes, CompressionSyncMode compression, float aboutX, string rotation) =>
        Assert.Equal(
            Bytes("01 01 01" + Place + rotation),
            Sent(TransformSyncMode.SyncTransform, axes, compression, Rotations.FromEuler(aboutX, 0, 0)));

    /// <summary>
    /// Of the velocity (3, 0, 4) the x and y parts are sent, and of the angles just the one about
    /// z, although all axes are chosen. The spin of 0.5 about z is cut to 0.
    /// </summary>
    [Fact]
    public void A_pose_in_a_plane_has_two_coordinates_two_speeds_and_one_angle() => Assert.Equal(
        Bytes("01 01 01 0000803F 00000040 00004040 00000000 5E01 0000"),
        Sent(
            TransformSyncMode.SyncRigidbody2D, AxisSyncMode.AxisXYZ, CompressionSyncMode.Low, Rotations.FromEuler(0, 0, 350.5f)));

    [Fact]
    public void Owners_send_poses_to_the_server_and_the_server_sends_them_on()
    {
        server.Do(() => Convoy.Spawn());
        StepFor(0.2);
        alice.Do(() => Wiretap.Notes.Clear());
        // Both sides get the same settings, because the reader must expect the form that the
        // writer uses.
        server.Do(() =>
        {
            Convoy.Sync.transformSyncMode = TransformSyncMode.SyncTransform;
            Convoy.Sync.syncRotationAxis = AxisSyncMode.None;
            Convoy.Truck.Position = new Vector3(1, 2, -0.5f);
            Convoy.Turret.LocalPosition = Vector3.UnitX;
        });
        alice.Do(() =>
        {
            Convoy.Sync.transformSyncMode = TransformSyncMode.SyncTransform;
            Convoy.Sync.syncRotationAxis = AxisSyncMode.None;
        });
        StepFor(0.2);
        // Each message has the object's id, the number of its component, 01 because the component has changed, and the change.
        // The truck's pose begins with the flag of its numbering and its number, which is 1, because the pose in the spawn
        // message had number 0.
        Assert.Equal(
            [Bytes("01 00 01 01 01" + Place), Bytes("01 01 01 0000803F 00000000 00000000 00000000 00000000 00000000")],
            alice.Get(() => Wiretap.Bodies(channel: 1, id: 6)));

        server.Do(() => NetServer.SetOwner(Convoy.Truck, NetServer.Connections[0]));
        StepFor(0.1);
        alice.Do(() => Convoy.Turret.LocalPosition = Vector3.UnitZ);
        StepFor(0.2);
        // In the owner's own message the turret is part 00 of the truck, whereas in the server's
        // update its component had number 01.
        Assert.Equal(
            Bytes("01 00 00000000 00000000 0000803F 00000000 00000000 00000000"),
            alice.Get(() => Wiretap.Bodies(channel: 1, id: KVOMsgType.MsgLocalChildTransform)).Last());
        // The new owner starts its numbering anew, which is announced once, with nothing but the
        // object's id.
        Assert.Equal(["01"], alice.Get(() => Wiretap.Bodies(channel: 0, id: KVOMsgType.MsgResetPackageSecTransform)));
    }

    [Fact]
    public void The_flag_of_the_numbering_changes_every_256_poses()
    {
        server.Do(() => Convoy.Spawn(owner: 0));
        StepFor(0.1);
        alice.Do(() =>
        {
            // The interval is shorter than a frame, so it doesn't hold back a pose in any frame
            // and 513 of them come together in time.
            Convoy.Sync.sendInterval = 0.001f;
            Convoy.Drive(speed: 1);
        });
        StepUntil(() => alice.Get(() => Wiretap.Bodies(1, KVOMsgType.MsgLocalPlayerTransform).Length >= 513), within: 15);
        // The bodies are hex text: the first two characters are the id, and the next four are flag
        // and number.
        var numbers = alice.Get(() => Wiretap.Bodies(1, KVOMsgType.MsgLocalPlayerTransform)).Select(body => body[2..6]).ToList();
        // The numbers run from 00 to FF, then start again at 00 with the other flag. Index 255 is
        // the last of the first round and 256 the first of the second.
        Assert.Equal(["0100", "01FF", "0000", "00FF", "0100"], new[] { 0, 255, 256, 511, 512 }.Select(i => numbers[i]));
        // The server still follows after two changes of the flag, so it has not mistaken a new
        // round for late poses.
        Assert.Equal(alice.Get(() => Convoy.Place()).Z, server.Get(() => Convoy.Place()).Z, 0.1f);
    }

    /// <summary>
    /// Each case gives the truck's x at the end, and the flag and number of two poses that the server receives: one at x = 0,
    /// then one at x = 1.
    /// </summary>
    [Theory]
    [InlineData("late", 0, "01 09", "01 07")]
    [InlineData("said again", 1, "01 09", "01 09")]
    [InlineData("next", 1, "01 09", "01 0A")]
    [InlineData("first of a new round", 1, "01 FF", "00 00")]
    [InlineData("first after a reset", 1, "00 FF", "01 00")]
    public void A_pose_that_comes_too_late_is_dropped(string what, float x, string before, string number)
    {
        server.Do(() => Convoy.Spawn(owner: 0));
        StepFor(1);
        // These settings reduce the pose the server expects to a bare position, so the bodies
        // below are complete with three floats.
        server.Do(() =>
        {
            Convoy.Sync.transformSyncMode = TransformSyncMode.SyncTransform;
            Convoy.Sync.syncRotationAxis = AxisSyncMode.None;
        });
        alice.Do(() =>
        {
            SmallMatch.Send(KVOMsgType.MsgLocalPlayerTransform, $"01 {before} 00000000 00000000 00000000");
            SmallMatch.Send(KVOMsgType.MsgLocalPlayerTransform, $"01 {number} 0000803F 00000000 00000000");
        });
        StepFor(0.1);
        Assert.True(x == server.Get(() => Convoy.Truck.Position.X), what);
    }

    /// <summary>Returns Alice's message about a moving truck with the given rotation, sent with the given settings.</summary>
    private string Sent(TransformSyncMode mode, AxisSyncMode axes, CompressionSyncMode compression, Quaternion rotation)
    {
        server.Do(() => Convoy.Spawn(owner: 0));
        StepFor(0.1);
        // Everything happens in one call without a step until the end. The notes are cleared first
        // and SendTransform is called directly, so the first pose noted has the new settings and
        // the new motion.
        return alice.Get(() =>
        {
            Wiretap.Notes.Clear();
            var sync = Convoy.Sync;
            sync.transformSyncMode = mode;
            sync.syncRotationAxis = axes;
            sync.rotationSyncCompression = compression;
            sync.syncSpin = true;
            Convoy.Truck.SetPose(new Vector3(1, 2, -0.5f), rotation);
            var body = Convoy.Truck.Require<Body>();
            body.Velocity = new Vector3(3, 0, 4);
            body.Spin = new Vector3(-50.5f, 40.5f, 0.5f);
            sync.SendTransform();
            GameLoop.Step();
            return Wiretap.Bodies(channel: 1, KVOMsgType.MsgLocalPlayerTransform).First();
        });
    }

    /// <summary>
    /// The wiretap's text has no spaces; the expected bodies have them for the reader's sake.
    /// </summary>
    private static string Bytes(string spaced) => spaced.Replace(" ", "");
}
