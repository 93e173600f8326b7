namespace Varno.Game.Tests;

/// <summary>A start-up whose downloads fail asks the player, and goes on where it was.</summary>
public sealed class StartUpTests : ServedGame
{
    [Theory]
    [InlineData("Designs/VarnoData.bin", "<html>Please log in to this network</html>")]
    [InlineData("Designs/VarnoTextData.bin", null)]
    [InlineData("Sondri/Android/Assets/StreamingAssets/audiofileinfo", null)]
    public void The_title_comes_once_everything_is_there(string file, string? instead)
    {
        string content = CopyContent("content"), path = Path.Combine(content, file);
        StartServers(content);
        byte[] right = File.ReadAllBytes(path);
        if (instead is null) File.Delete(path);
        else File.WriteAllText(path, instead);
        Boot();
        Until(() => UIManager.Instance.LastUI is CommonUI { IsLock: false });
        File.WriteAllBytes(path, right);
        ((CommonUI)UIManager.Instance.LastUI!).OnClickYes();
        UntilTitle();
        Login();
        Assert.NotEmpty(VarnoDataManager.Instance.CHARACTER_TABLE_DICT);
    }
}
