namespace Ironvale.MasterServer.Modules.Spawners;

public sealed partial class SpawnerController
{
    /// <summary>How a spawner starts processes unless it has a handler of its own.</summary>
    public sealed class DefaultSpawnerConfig
    {
        /// <summary>Given to the processes as the address where players reach them.</summary>
        public string MachineIp { get; set; } = "127.0.0.1";

        /// <summary>Without a window. At first like the spawner itself.</summary>
        public bool SpawnInBatchmode { get; set; } = Svm.Args.IsProvided("-batchmode");

        /// <inheritdoc cref="SpawnInBatchmode"/>
        public bool RunInBatchmode { get => SpawnInBatchmode; set => SpawnInBatchmode = value; }

        /// <summary>Empty for the one this spawner is connected to.</summary>
        public string MasterIp { get; set; } = "";

        /// <summary>Negative for the one this spawner is connected to.</summary>
        public int MasterPort { get; set; } = -1;

        /// <summary>Empty for the spawner's own program.</summary>
        public string ExecutablePath { get; set; } = "";

        public bool AddWebGlFlag { get; set; }
    }
}
