/*
 * Provides the networked object that the multiplayer tests observe. A Tank keeps a list of notes
 * to which its engine callbacks, hooks and remote calls add a line, so that a test can compare
 * what ran and in what order on one device. The Call delegates made in the constructor send a
 * call, and the private methods passed with them run where it arrives. Radio sits on the same
 * object and records the frequencies that its hook receives.
 */
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Engine.Tests.Multiplayer;

/// <summary>A networked object that notes which of its methods the engine calls.</summary>
internal sealed class Tank : NetComponent
{
    public static readonly Template Template = new("networked tank", Build);

    public readonly Synced<string> Driver;
    public readonly Synced<int> Health;
    public readonly Action<int> CallFire;
    public readonly Action<string> CallShout;
    public readonly Action<NetConnection, string> CallWhisper;
    public readonly Action<string> CallCheer;
    public readonly Action<string> CallParade;
    public readonly Action<int, int, int> CallThree;
    public readonly Action<int, int, int, int> CallFour;
    public readonly Action<int, int, int, int, int> CallFive;
    public readonly Action<int, int, int, int, int, int> CallSix;

    public Tank()
    {
        // Fields and calls are declared in the constructor, so that copies on all devices agree on
        // bits, call numbers and order. Tests write some of these numbers into messages by hand
        // and have to change with them.
        var state = NewState();
        Driver = state.Field(1, Wire.Text(30_000), initial: "");
        // Bit 2 is also that of Radio's Frequency, which lets a test prove that components don't
        // mix up their bits.
        Health = state.Field(2, Wire.Int, ChangeHealth, initial: 100);
        CallFire = ToServer(0xF1, Fire, channel: 4);
        CallShout = ToClients(0xF2, Shout, longestText: 100);
        CallWhisper = ToClient(0xF3, Whisper, channel: 1, longestText: 100);
        CallCheer = ToEveryone(0xF4, Cheer, longestText: 100);
        CallParade = ToEveryone(0xF5, Parade, withoutClient: Guard, longestText: 100);
        CallThree = ToClients<Action<int, int, int>>(0xF6, (a, b, c) => Notes.Add($"{a}{b}{c}"));
        CallFour = ToClients<Action<int, int, int, int>>(0xF7, (a, b, c, d) => Notes.Add($"{a}{b}{c}{d}"));
        CallFive = ToClients<Action<int, int, int, int, int>>(0xF8, (a, b, c, d, e) => Notes.Add($"{a}{b}{c}{d}{e}"));
        CallSix = ToClients<Action<int, int, int, int, int, int>>(0xF9, (a, b, c, d, e, f) => Notes.Add($"{a}{b}{c}{d}{e}{f}"));
    }

    /// <summary>The drivers of all networked tanks that exist on this client.</summary>
    public static string Drivers => string.Join("+", NetClient.Objects.Select(one => one.Object.Require<Tank>().Driver));

    public List<string> Notes { get; } = [];

    /// <summary>The first tank of the driver on this device, active or not.</summary>
    public static Tank? Of(string driver) => Scenes.FindAll<Tank>(includeInactive: true).Find(tank => tank.Driver == driver);

    /// <summary>
    /// Finds removed tanks too, as long as they exist and keep their driver. A test that needs a
    /// tank in use has to check that it is active.
    /// </summary>
    public static Tank Require(string driver) =>
        Of(driver) ?? throw new InvalidOperationException($"There is no tank of {driver} here.");

    /// <summary>On a client: notes the number in each message 100 from the server with the tank of this driver.</summary>
    public static void NoteNumbers(string driver) => NetClient.Connection!.Handle(
        100, new NetTerms(NetSender.Member, 10_000), message => Require(driver).Notes.Add($"{message.Reader.ReadInt()}"));

    /// <summary>
    /// Empties the list as well, so two calls in a row give the notes and then an empty text.
    /// </summary>
    public string TakeNotes()
    {
        var notes = string.Join(", ", Notes);
        Notes.Clear();
        return notes;
    }

    protected internal override void OnEnabled() => Notes.Add("enabled");

    protected internal override void OnFirstFrame() => Notes.Add("first frame");

    protected internal override void OnServerStart()
    {
        Notes.Add("server start");
        // Calls the clients while the object is only just starting on the server. The greeting
        // must reach a client after the tank itself, which tests check with this driver.
        if (Driver == "greeter")
            CallShout("hello");
    }

    /// <summary>
    /// Lists the drivers known at this moment, which shows whether the state of this and other
    /// objects was stored before the start.
    /// </summary>
    protected internal override void OnClientStart() =>
        Notes.Add($"client start of {Driver} among {Drivers}");

    protected internal override void OnLocalPlayerStart() => Notes.Add("local player start");

    protected internal override void OnAuthorityGained() => Notes.Add("authority gained");

    protected internal override void OnAuthorityLost() => Notes.Add("authority lost");

    protected internal override void OnNetworkRemoved() => Notes.Add("removed");

    private static void Build(SceneObject o)
    {
        o.Add<NetObject>();
        o.Add<Tank>();
        o.Add<Radio>();
    }

    /// <summary>
    /// Health still has the old value here: a change from 100 to 1 is noted as "health 100 to 1".
    /// </summary>
    private void ChangeHealth(int to) => Notes.Add($"health {Health} to {to}");

    /// <summary>
    /// Caller is the connection whose command is running, so the note shows who sent it: "fire 1 by
    /// 2" came from connection 2.
    /// </summary>
    private void Fire(int force) => Notes.Add($"fire {force} by {Caller?.Id}");

    private void Shout(string text) => Notes.Add($"shout {text}");

    private void Cheer(string text) => Notes.Add($"cheer {text}");

    private void Parade(string text) => Notes.Add($"parade {text}");

    private void Guard(string text) => Notes.Add($"guard {text}");

    private void Whisper(NetConnection from, string text) => Notes.Add($"whisper {text}");
}

/// <summary>A second component of the same object. Its field has the same dirty bit as one of the tank's fields.</summary>
internal sealed class Radio : NetComponent
{
    public readonly Synced<int> Frequency;

    /// <summary>
    /// The hook adds to Heard, which therefore lists the values shown on this device and not those
    /// that were set on the server.
    /// </summary>
    public Radio() => Frequency = NewState().Field(2, Wire.Int, to => Heard.Add(to));

    public List<int> Heard { get; } = [];

    /// <summary>Updates may get lost in the network only while the frequency is above 1000.</summary>
    protected internal override bool MayGetLost => Frequency > 1000;
}
