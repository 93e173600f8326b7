namespace Varno.Engine.Tests;

public class MissingArtTests : EngineFixture
{
    [Fact]
    public void A_missing_font_or_a_damaged_picture_takes_one_line_and_nothing_else()
    {
        for (int i = 0; i < 2; i++) Assert.False(TextFonts.IsInstalled("Nowhere Sans"));
        Assert.Single(Said, line => line.Contains("the font \"Nowhere Sans\" isn't installed"));

        Theme.AddPicture("icons/torn", "<svg><path d=");
        for (int i = 0; i < 2; i++) Assert.Null(Theme.Picture("icons/torn"));
        Assert.Single(Said, line => line.Contains("the picture \"icons/torn\" is damaged"));
    }
}
