namespace Ironvale.Online.Regions;

public sealed partial class MasterServerInfoPacket
{
    /// <summary>One spawner, or a region where one can be rented.</summary>
    public sealed class Entry
    {
        /// <summary>-1 where there is none. It stays on the master.</summary>
        public int spawnerId = -1;

        public string Ip = "";
        public string region = "";
        public string continentCode = "";

        /// <summary>Games that it can still start; 65,535 for a spawner without limit.</summary>
        public ushort freeSlots;

        public ushort maxSlots;
        public RunningGameServer[] runningGameServer = [];
    }

    public sealed class RunningGameServer
    {
        public int roomId;
        public ushort playesCount;

        /// <summary>Points into the list of modes.</summary>
        public byte gameMod;

        /// <summary>Always -1: the master doesn't know it.</summary>
        public float runningTime = -1;
    }
}
