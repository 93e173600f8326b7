namespace Varno.Game.Tests;

/// <summary>Reads the tables that the game begins with, as they were built.</summary>
public abstract class StarterContent
{
    protected StarterContent()
    {
        string? assets = Environment.GetEnvironmentVariable("VARNO_ASSETS");
        Assert.SkipWhen(assets is null, "./test builds the assets and names their folder");
        Statics.Reset();
        var reader = new TemDataReader();
        reader.ReadStream(File.ReadAllBytes(Path.Combine(assets!, "content", "Designs", "VarnoData.bin")));
        VarnoDataManager.Reader = VarnoConst.Reader = reader;
        VarnoConst.ConstInit();
    }
}
