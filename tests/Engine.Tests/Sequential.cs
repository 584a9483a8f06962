// A process is one peer: its managers and clocks are static, so tests take turns.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
