namespace Varno.Engine.Tests;

/// <summary>A sheet in a file of its own that goes away with it.</summary>
internal sealed class SoundFile : IDisposable
{
    public string Path { get; } = System.IO.Path.Combine(System.IO.Path.GetTempPath(), $"varno-{Guid.NewGuid():N}");

    public SoundFile(string text) => File.WriteAllText(Path, text);

    public CueSheet Add(string name = "BattleSE") => Sounds.AddSheet(name, Path)!;

    public void Dispose() => File.Delete(Path);
}
