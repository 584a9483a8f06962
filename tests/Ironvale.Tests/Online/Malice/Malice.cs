using System.Collections;
using System.Reflection;
using Ironvale.Engine.Multiplayer;
using Ironvale.Match;

namespace Ironvale.Tests.Online;

/// <summary>
/// Sends every message and remote call of a match that the program has, with contents that no honest device sends. It finds them
/// by itself, so that new ones are tried too. The methods run on a device of the test.
/// </summary>
internal static class Malice
{
    /// <summary>The number of different contents for each message. The last one is well-formed, but greedy.</summary>
    public const int Ways = 11;

    private const short CallToClient = 2;
    private const short CallToServer = 5;
    private const short Spawned = 3;
    private const short State = 6;
    private const short LastOfEngine = 12;

    private const BindingFlags Inner = BindingFlags.Instance | BindingFlags.Static | BindingFlags.NonPublic | BindingFlags.Public;

    private static readonly float[] Floats =
        [float.NaN, float.PositiveInfinity, 1e30f, -1e30f, -1, 1e4f, 0, float.MaxValue, -1e4f, 60_000, 5];

    private static readonly uint[] Numbers = [0, uint.MaxValue, 65_535, 1, 255, 0x8000_0000, 100, 1_000_000, 12, 240, 2];

    private static readonly string[] Texts =
    [
        "", new('a', 20_000), "<size=900>A</size>", "\0\n\t\u202E", new('\n', 400), "[@#<null(Geral.Tip1)>@#]",
        "Geral.PrivacyPolicy", "../../x", "{0}{1}{2}{3}", "<color=#FFFFFF>",
        // The achievement for a rank that the player hasn't reached.
        "commandant",
    ];

    private static Dictionary<short, (NetTerms Terms, MessageHandler Run)> Handlers
    {
        get
        {
            var all = Field<object>(typeof(NetServer), null, "Handlers");
            return Field<Dictionary<short, (NetTerms Terms, MessageHandler Run)>>(all.GetType(), all, "handlers");
        }
    }

    private static IReadOnlyCollection<NetObject> Everything => NetServer.IsActive ? NetServer.Objects : NetClient.Objects;

    /// <summary>
    /// The numbers of all messages that the server of this device handles, those of the engine too. Members of a match don't try
    /// those that anybody may send, because one of them ends their connection.
    /// </summary>
    public static short[] Messages(bool ofMember)
    {
        return
        [
            .. Handlers.Where(one => !ofMember || one.Value.Terms.From != NetSender.Anybody).Select(static one => one.Key),
            // The first one removes objects.
            .. Enumerable.Range(1, LastOfEngine).Select(static id => (short)id).Reverse(),
        ];
    }

    /// <summary>On the server: lets the listener know of each message that the game is about to handle.</summary>
    public static void Overhear(Action<NetMessage> listener)
    {
        foreach (var (id, (terms, run)) in Handlers.ToArray())
            Handlers[id] = (terms, listener.Invoke + run);
    }

    /// <summary>Sends one message to the server, or from it to all clients.</summary>
    public static void Tell(short id, int way, int times = 1)
    {
        var message = NetWriter.Message(id);
        // Most messages begin with the ids of one or two objects.
        for (var i = 0; i < way % 4; i++)
            message.WritePacked(SomeObject(way + i));
        switch (way)
        {
            case 0:
                message.Write(Texts[1]);
                break;
            case 1:
                message.WriteRaw(new byte[60_000]);
                break;
            case 4:
                // An empty message.
                break;
            default:
                for (var i = 0; i < 12; i++)
                    message.Write(Floats[way]);
                break;
        }
        Send(message, times);
    }

    /// <summary>
    /// Sends messages that an honest device could send if it owned everything: any object does something to any other. Most
    /// messages consist of one or two ids, and sometimes a few small numbers.
    /// </summary>
    public static void Claim(short id, uint[] objects)
    {
        foreach (var one in objects)
        {
            foreach (var other in objects)
            {
                foreach (var rest in (byte[][])[[], [1], [0, 0], [.. Enumerable.Repeat((byte)60, 8)]])
                {
                    var message = NetWriter.Message(id);
                    message.WritePacked(one);
                    message.WritePacked(other);
                    message.WriteRaw(rest);
                    Send(message);
                }
            }
        }
    }

    /// <summary>
    /// Makes every remote call of every kind of component: on an object of this device's player, if there is one, and on somebody
    /// else's.
    /// </summary>
    /// <param name="way">The content.</param>
    /// <param name="only">The number of the only call to make, from 1; 0 for all.</param>
    /// <param name="times">How often each call is made.</param>
    /// <returns>The number of different calls.</returns>
    public static int Call(int way, int only = 0, int times = 1)
    {
        var isServer = NetServer.IsActive;
        var seen = new HashSet<(Type, uint, bool)>();
        foreach (var one in Everything.ToArray())
        {
            foreach (var component in one.NetComponents)
            {
                foreach (var call in Field<IEnumerable>(typeof(NetComponent), component, "calls"))
                {
                    var id = (uint)call.GetType().GetProperty("Id", Inner)!.GetValue(call)!;
                    var run = (Delegate)call.GetType().GetProperty("Sender", Inner)!.GetValue(call)!;
                    if (!seen.Add((component.GetType(), id, one.HasAuthority)) || (only > 0 && seen.Count != only))
                        continue;
                    var message = NetWriter.Message(isServer ? CallToClient : CallToServer);
                    message.WritePacked(id);
                    message.WritePacked(one.NetId);
                    foreach (var type in run.GetType().GetGenericArguments())
                        Write(message, type, way);
                    Send(message, times);
                }
            }
        }
        return seen.Count;
    }

    /// <summary>
    /// On the server: sends the state of every kind of component, as an update and as that of a new object, with wrong bytes.
    /// </summary>
    public static void FalsifyStates(int way)
    {
        var seen = new HashSet<Type>();
        foreach (var one in NetServer.Objects.ToArray())
        {
            for (var i = 0; i < one.NetComponents.Count; i++)
            {
                var component = one.NetComponents[i];
                if (!seen.Add(component.GetType()))
                    continue;
                var update = NetWriter.Message(State);
                update.WritePacked(one.NetId);
                update.WritePacked(i);
                var known = component.DirtyBits;
                component.MarkDirty(uint.MaxValue);
                component.GetType().GetMethod("WriteState", Inner)!.Invoke(component, [update, false]);
                component.ClearDirty(~known);
                Send(Falsify(update, way));
                var spawn = new NetWriter();
                if (way % 2 == 0 && (bool)typeof(NetObject).GetMethod("TryWriteSpawn", Inner)!.Invoke(one, [spawn])!)
                    Send(Falsify(spawn, way));
            }
        }
    }

    /// <summary>On the server: shows the clients that many copies of the first player's tank.</summary>
    public static void ShowTanks(int count)
    {
        const int header = 4;
        var spawn = new NetWriter();
        var tank = GameManager.s_Tanks[0].m_PlayerIdentity!.Net;
        typeof(NetObject).GetMethod("TryWriteSpawn", Inner)!.Invoke(tank, [spawn]);
        var idSize = new NetWriter();
        idSize.WritePacked(tank.NetId);
        for (var i = 0; i < count; i++)
        {
            var message = NetWriter.Message(Spawned);
            message.WritePacked(100_000 + i);
            message.WriteRaw(spawn.Written[(header + idSize.Position)..]);
            Send(message);
        }
    }

    /// <summary>On the server: bears with all that clients send, so that the test can go on with the same one.</summary>
    public static void Forgive()
    {
        foreach (var connection in NetServer.Connections)
        {
            foreach (var limit in (string[])["bytes", "messages", "faults"])
            {
                var allowance = Field<Allowance>(typeof(NetConnection), connection, limit);
                allowance.Most = allowance.PerSecond = 1e12;
            }
        }
    }

    /// <summary>Returns a message with the same head, and every few bytes a wrong one.</summary>
    private static NetWriter Falsify(NetWriter message, int way)
    {
        const int header = 4;
        message.EndMessage();
        var bytes = message.ToArray();
        for (var i = header + 3 + way; i < bytes.Length; i += 5 + 3 * way)
            bytes[i] = (byte)(way % 3 == 0 ? 0xFF : way % 3 == 1 ? 0x7F : bytes[i] + 1);
        var changed = new NetWriter();
        changed.WriteRaw(bytes);
        return changed;
    }

    private static void Write(NetWriter message, Type type, int way)
    {
        if (type == typeof(bool))
            message.Write((byte)way);
        else if (type == typeof(float))
            message.Write(Floats[way]);
        else if (type == typeof(string))
            message.Write(Texts[way]);
        else if (type == typeof(byte[]))
            message.WriteCounted(new byte[way * 10]);
        else if (type == typeof(int) || type.IsEnum)
            message.Write(Numbers[way]);
        else if (type == typeof(SceneObject))
            message.WritePacked(SomeObject(way));
        else if (type == typeof(Vector3))
            message.Write(new Vector3(Floats[way]));
        else if (type == typeof(Quaternion) || type == typeof(Color))
            message.Write(new Quaternion(Floats[way], 1, 1, 1));
        else if (type == typeof(uint))
            message.WritePacked(SomeObject(way));
        else if (type.IsPrimitive)
            message.WritePacked(Numbers[way]);
        else if (type != typeof(NetConnection))
            message.WriteRaw([(byte)way, 0, .. new byte[100 * way]]);
    }

    private static uint SomeObject(int way)
    {
        var all = Everything;
        return way == 9 || all.Count == 0 ? Numbers[way % Numbers.Length] : all.ElementAt(way * 7 % all.Count).NetId;
    }

    private static void Send(NetWriter message, int times = 1)
    {
        IEnumerable<NetConnection> to = NetServer.IsActive ? NetServer.Connections : [NetClient.Connection!];
        foreach (var connection in to)
        {
            for (var i = 0; i < times; i++)
                connection.Send(message);
        }
    }

    private static T Field<T>(Type type, object? of, string name) => (T)type.GetField(name, Inner)!.GetValue(of)!;
}
