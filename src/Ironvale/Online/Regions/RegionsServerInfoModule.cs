using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;
using Ironvale.MasterServer.Core.Messages;
using Ironvale.MasterServer.Core.Servers;
using Ironvale.MasterServer.Modules.Games;
using Ironvale.MasterServer.Modules.Spawners;
using Ironvale.Match;
using Ironvale.Online.Matchmaking;

namespace Ironvale.Online.Regions;

/// <summary>
/// A part of the master server. It tells players in which regions games can run, and operators which games run where.
/// </summary>
public sealed class RegionsServerInfoModule : ServerModuleBehaviour
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(RegionsServerInfoModule));

    // The zones where machines can be rented. Players are told of a zone only while no machine runs on the zone's continent.
    private static readonly string[] m_avaliableRegions =
    [
        "us-central1-a", "asia-east1-a", "southamerica-east1-a", "europe-west2-a",
    ];

    private SpawnersModule? m_spawnersModule;

    public LogLevel LogLevel { get; set; } = LogLevel.Warn;

    public override void Initialize(IServer server)
    {
        Logger.Level = LogLevel;
        server.SetHandler(CustomOpCodes.GetSpawnDetails, MessageTerms.Number(Sender.Anybody), HandleGetSpawnDetails);
        server.SetHandler(CustomOpCodes.GetMasterDetails, MessageTerms.Number(Sender.Anybody), HandleGetMasterDetails);
        m_spawnersModule = server.GetModule<SpawnersModule>();
    }

    /// <summary>Collects the information for operators. Main thread only.</summary>
    public MasterServerInfoPacket GetServerInfo()
    {
        var rooms = (Server!.GetModule<RoomsModule>()?.GetAllRooms() ?? []).ToLookup(room => m_spawnersModule?.FindSpawner(room));
        var info = new MasterServerInfoPacket { version = KvSystemInfo.getApplicationVersion() };
        foreach (var spawner in GetSpawners())
            info.entries.Add(Describe(spawner, rooms[spawner]));
        foreach (var zone in m_avaliableRegions)
        {
            var continent = GeoCountry.getContinentCode(zone);
            if (!info.entries.Exists(entry => entry.continentCode == continent))
                info.entries.Add(new MasterServerInfoPacket.Entry { region = zone, continentCode = continent });
        }
        return info;
    }

    protected override void OnCreated() => AddOptionalDependency<SpawnersModule>();

    private void HandleGetSpawnDetails(IIncommingMessage message) => message.Respond(GetRegions(), ResponseStatus.Success);

    private void HandleGetMasterDetails(IIncommingMessage message) => message.Respond(GetServerInfo(), ResponseStatus.Success);

    private static MasterServerInfoPacket.Entry Describe(RegisteredSpawner spawner, IEnumerable<RegisteredRoom> rooms)
    {
        var isLimited = spawner.Options.MaxProcesses != 0;
        return new MasterServerInfoPacket.Entry
        {
            spawnerId = spawner.SpawnerId,
            Ip = spawner.Options.MachineIp,
            region = spawner.Options.Region,
            continentCode = GeoCountry.getContinentCode(spawner.Options.Region),
            freeSlots = isLimited ? Slots(spawner.FreeSlots) : ushort.MaxValue,
            maxSlots = isLimited ? Slots(spawner.Options.MaxProcesses) : ushort.MaxValue,
            runningGameServer = [.. rooms.Select(static room => new MasterServerInfoPacket.RunningGameServer
            {
                roomId = room.RoomId,
                playesCount = Slots(room.OnlineCount),
                gameMod = (byte)(MatchGame.Find(room.Options.Properties)?.ModeIndex ?? 0),
            })],
        };
    }

    private static ushort Slots(int count) => (ushort)Math.Clamp(count, 0, ushort.MaxValue);

    private IEnumerable<RegisteredSpawner> GetSpawners() => m_spawnersModule?.GetSpawners() ?? [];

    /// <summary>
    /// The regions for players, one for each continent: that of the first machine there that starts game servers, otherwise a
    /// zone where a machine can be rented. Each machine in an unknown region has an entry of its own.
    /// </summary>
    private RegionsServerInfoPacket GetRegions()
    {
        var regions = new OrderedDictionary<string, regionEntry>();
        foreach (var spawner in GetSpawners())
        {
            var continent = GeoCountry.getContinentCode(spawner.Options.Region);
            var key = continent.Length > 0 ? continent : spawner.Options.MachineIp;
            regions.TryAdd(key, new regionEntry(spawner.Options.MachineIp, spawner.Options.Region, continent));
        }
        foreach (var zone in m_avaliableRegions)
        {
            var continent = GeoCountry.getContinentCode(zone);
            regions.TryAdd(continent, new regionEntry("", zone, continent));
        }
        return new RegionsServerInfoPacket { entries = [.. regions.Values], version = KvSystemInfo.getApplicationVersion() };
    }
}
