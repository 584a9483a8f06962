namespace Ironvale.MasterServer.Modules.Spawners;

public sealed partial class SpawnerController
{
    /// <summary>
    /// The settings with which a spawner starts the processes of game servers, unless it has its own way to start them.
    /// </summary>
    public sealed class DefaultSpawnerConfig
    {
        /// <summary>The address at which players reach the processes.</summary>
        public string MachineIp { get; set; } = "127.0.0.1";

        /// <summary>
        /// Whether processes are started without a window. By default this is the same as for the spawner.
        /// </summary>
        public bool SpawnInBatchmode { get; set; } = Svm.Args.IsProvided("-batchmode");

        /// <inheritdoc cref="SpawnInBatchmode"/>
        /// <remarks>A fixed name that nothing uses.</remarks>
        public bool RunInBatchmode { get => SpawnInBatchmode; set => SpawnInBatchmode = value; }

        /// <summary>The master server's address; empty for the master server of this spawner.</summary>
        public string MasterIp { get; set; } = "";

        /// <summary>The master server's port; negative for the master server of this spawner.</summary>
        public int MasterPort { get; set; } = -1;

        /// <summary>The program to start; empty for the spawner's own program.</summary>
        public string ExecutablePath { get; set; } = "";

        public bool AddWebGlFlag { get; set; }
    }
}
