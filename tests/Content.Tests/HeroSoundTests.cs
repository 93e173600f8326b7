namespace Varno.Content.Tests;

/// <summary>What stands in the ".relay" files is heard in fights.</summary>
public sealed class HeroSoundTests : PracticeFixture
{
    private const int TopShelf = 51, Rushes = 0;

    [Fact]
    public void A_hero_is_heard_as_he_lands_and_in_the_middle_of_a_skill()
    {
        List<string> heard = [];
        Begin();
        Sounds.Began = (cue, _) => heard.Add(cue.Name);
        Practise(TopShelf);
        Assert.Single(heard, "cel_landed");
        Assert.DoesNotContain("cel_rush", heard);
        Try(Rushes, [new(3, 0)]);
        Assert.Single(heard, "cel_rush");
    }
}
