namespace Ironvale.Online.Regions;

public sealed partial class MasterServerInfoPacket
{
    /// <summary>
    /// A spawner, which is a program that starts game servers on its machine, or a region where a machine can be rented.
    /// </summary>
    public sealed class Entry
    {
        /// <summary>The spawner's id; -1 for a region without one. It isn't sent.</summary>
        public int spawnerId = -1;

        public string Ip = "";
        public string region = "";
        public string continentCode = "";

        /// <summary>The number of games that the spawner can still start; 65,535 if it has no limit.</summary>
        public ushort freeSlots;

        public ushort maxSlots;
        public RunningGameServer[] runningGameServer = [];
    }

    public sealed class RunningGameServer
    {
        public int roomId;
        public ushort playesCount;

        /// <summary>The index in the list of modes.</summary>
        public byte gameMod;

        /// <summary>Always -1, because the master server doesn't know how long games have been running.</summary>
        public float runningTime = -1;
    }
}
