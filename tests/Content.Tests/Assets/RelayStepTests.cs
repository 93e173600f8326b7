using System.Text;
using Varno.AssetBuilder;

namespace Varno.Content.Tests;

/// <summary>The sounds that follow what heroes do, from their text to what the game is told.</summary>
public sealed class RelayStepTests : EngineFixture
{
    private Build Run(string text)
    {
        string sources = Path.Combine(Folder, "assets", "sounds");
        Directory.CreateDirectory(sources);
        File.WriteAllText(Path.Combine(sources, "heroes.relay"), text);
        var build = new Build(Path.Combine(Folder, "assets"), typeof(RelayStep));
        build.Run(useCache: false);
        build.Write(Path.Combine(Folder, "out"));
        return build;
    }

    [Fact]
    public void Each_line_reaches_the_hero_that_stands_above_it()
    {
        Assert.Empty(Run("""
            hero Comet
            voice c_yes on=DASH,DASH after=.2   # hurried
            charge OWN,own_lp,own_end OTHER,lp,end
            hero Plate
            pet SkillSE_PLATE,come
            """).Faults);
        VarnoZorRelayManager relay = VarnoZorRelayManager.Instance;
        Assert.True(relay.Read(File.ReadAllText(Directory.GetFiles(Path.Combine(Folder, "out"), "RelayParam", SearchOption.AllDirectories).Single(), Encoding.UTF8)));
        Assert.Equal(("c_yes", 0.2f, HeroStatus.MainStatus.DASH), relay.GetCharacterUpdateParam("Comet") is [var yes] ? (yes.CueName, yes.Delay, yes.MainStatus) : default);
        Assert.Equal(["OWN", "own_lp", "own_end"], relay.GetCharacterChargeShotParam("Comet")!.ChargeSE_localPlayer!);
        Assert.Equal(["SkillSE_PLATE", "come"], relay.GetCharacterCallPetParam("Plate")!.PetSE!);
    }

    [Theory]
    [InlineData("voice c_yes", "no hero")]
    [InlineData("hero Comet\nshout c_yes", "shout")]
    [InlineData("hero Comet\nvoice", "missing")]
    [InlineData("hero Comet\nvoice c_yes on=SLEEP,DASH", "no such thing")]
    [InlineData("hero Comet\nvoice c_yes after=soon", "after=soon")]
    [InlineData("hero Comet\npet come", "comma")]
    [InlineData("hero Comet\ncharge own_lp,own_end OTHER,lp,end", "a loop and its end")]
    public void What_can_not_be_read_is_told_with_its_line(string text, string why)
    {
        string fault = Assert.Single(Run(text).Faults);
        Assert.Contains($"heroes.relay:{text.Split('\n').Length}", fault);
        Assert.Contains(why, fault);
    }
}
