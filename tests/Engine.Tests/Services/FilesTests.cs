using System.Text;

namespace Varno.Engine.Tests;

public sealed class FilesTests : EngineFixture
{
    [Theory]
    [InlineData("content/a bundle", "missing")]
    [InlineData("content/a bundle", "cut")]
    [InlineData("texts.bin", "changed")]
    [InlineData(InstalledFiles.List, "missing")]
    [InlineData(InstalledFiles.List, "cut")]
    public void A_damaged_installation_is_known_by_its_first_bad_file(string file, string harm)
    {
        var files = new Dictionary<string, byte[]> { ["content/a bundle"] = "many leaves"u8.ToArray(), ["texts.bin"] = "words"u8.ToArray() };
        Directory.CreateDirectory(Path.Combine(Folder, "content"));
        foreach ((string name, byte[] bytes) in files.Append(new(InstalledFiles.List, InstalledFiles.Write(files)))) File.WriteAllBytes(Path.Combine(Folder, name), bytes);
        Assert.Null(InstalledFiles.FindDamaged(Folder));

        string path = Path.Combine(Folder, file);
        byte[] whole = File.ReadAllBytes(path);
        if (harm == "missing") File.Delete(path);
        else File.WriteAllBytes(path, harm == "cut" ? whole[..^3] : Encoding.UTF8.GetBytes("sword"));
        Assert.Equal(file, InstalledFiles.FindDamaged(Folder));
    }

    [Fact]
    public void A_closed_folder_is_told_from_an_open_one_and_nothing_of_the_trial_stays()
    {
        Directory.CreateDirectory(Folder);
        string[] before = Directory.GetFiles(Folder);
        Assert.True(AppFiles.CanWrite());
        Assert.Equal(before, Directory.GetFiles(Folder));

        string file = Path.Combine(Folder, "no folder");
        File.WriteAllText(file, "");
        Statics.Reset();
        EngineHost.Start(new EngineOptions { Profile = Path.Combine(file, "varno") });
        Assert.False(AppFiles.CanWrite());
    }
}
