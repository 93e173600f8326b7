namespace Varno.Game.Tests;

public sealed class FileTroubleTests : EngineFixture
{
    private static void Start(string assets, string profile)
    {
        Statics.Reset();
        EngineHost.Start(new EngineOptions { Assets = assets, Profile = profile });
    }

    [Fact]
    public void A_player_reads_what_helps_in_the_chosen_language_as_long_as_texts_can_be_read()
    {
        string assets = BuiltAssets.Folder;
        Prefs.Set(VarnoGameManager.VARNO_L10N_KEY_LANGUAGE, nameof(Language.GER));
        Assert.StartsWith("Das Spiel kann nicht speichern", FileTrouble.Tell(FileTrouble.Saving));
        Assert.StartsWith("Einige Dateien des Spiels", FileTrouble.Tell(FileTrouble.Installation));
        Prefs.Flush();

        // The choice can't be read either: what the system speaks has to do.
        string file = Path.Combine(Folder, "no folder"), torn = Path.Combine(Folder, "torn", "streaming", "Designs");
        File.WriteAllText(file, "");
        Start(assets, Path.Combine(file, "varno"));
        Assert.NotEmpty(FileTrouble.Tell(FileTrouble.Saving));

        Start(Path.Combine(Folder, "gone"), Folder);
        Assert.StartsWith("The game can't save", FileTrouble.Tell(FileTrouble.Saving));
        Directory.CreateDirectory(torn);
        byte[] texts = File.ReadAllBytes(Path.Combine(assets, "streaming", "Designs", "LocalTextData.bin"));
        foreach (int length in new[] { 0, 50, texts.Length / 2, texts.Length - 1 })
        {
            File.WriteAllBytes(Path.Combine(torn, "LocalTextData.bin"), texts[..length]);
            Start(Path.Combine(Folder, "torn"), Folder);
            Assert.StartsWith("Some of the game's files", FileTrouble.Tell(FileTrouble.Installation));
        }
    }
}
