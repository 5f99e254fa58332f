// The services are static facades: one game at a time.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
