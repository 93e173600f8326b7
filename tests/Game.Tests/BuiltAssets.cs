namespace Varno.Game.Tests;

/// <summary>What ./test has built from the assets. Without it a test that needs it is skipped.</summary>
internal static class BuiltAssets
{
    public static string Folder
    {
        get
        {
            string? folder = Environment.GetEnvironmentVariable("VARNO_ASSETS");
            Assert.SkipWhen(folder is null, "./test builds the assets and names their folder");
            return folder!;
        }
    }

    /// <summary>The game's own tables.</summary>
    public static TemDataReader Tables()
    {
        var reader = new TemDataReader();
        reader.ReadStream(File.ReadAllBytes(Path.Combine(Folder, "content", "Designs", "VarnoData.bin")));
        return reader;
    }

    public static Dictionary<int, T> Rows<T>(this TemDataReader tables) where T : TemTableBase, new() => tables.DeserializeTableToClass<int, T>("n_ID", typeof(T).Name);
}
