namespace Varno.Engine.Tests;

public class LayoutFileTests
{
    private readonly Page _page = new();

    private sealed class Mailbox : Component
    {
        [Bound] public Text Title = null!;
        [Bound] public Button[] Letters = null!;
        [Bound(Optional = true)] public Slider? Volume;
        [Bound(Optional = true)] public ParticleSystem? Sparks;
        public int Opened;
        public void Open(int letter) => Opened = letter;
    }

    [Fact]
    public void Binds_nodes_in_order_and_calls_with_values()
    {
        Layouts.Add("Box.layout", """
            <screen class="Mailbox">
              <label id="Title" text="Mail"/>
              <button id="Letters" style="bare" at="topleft" w="40" h="40" click="Open(1)"/>
              <button id="Letters" style="bare" at="topleft" x="60" w="40" h="40" click="Open(2)"/>
              <effect id="Sparks" look="fxuse_fire_000" at="center" w="100" h="100"/>
            </screen>
            """);
        Assert.DoesNotContain(Layouts.Check("Box"), f => !f.Contains("text style"));
        Mailbox box = Layouts.Create<Mailbox>("Box", _page.Canvas)!;
        Page.Frame();
        Assert.Equal((2, "Mail", null), (box.Letters.Length, box.Title.Value, box.Volume));
        box.Letters[1].Clicked.Invoke();
        Assert.Equal(2, box.Opened);
        Assert.True(box.Sparks is { IsPlaying: true, Look: "fxuse_fire_000" });
    }

    [Theory]
    [InlineData("<screen><label text=\"a\"></screen>", "Bad.layout:1:")]
    [InlineData("<screen class=\"Mailbox\">\n<button id=\"Letters\" style=\"bare\"/></screen>", "field Title (Text) of Mailbox has no node")]
    [InlineData("<screen class=\"Mailbox\">\n<box id=\"Titel\"/></screen>", "Bad.layout:2: no class above has a field Titel")]
    [InlineData("<screen class=\"Mailbox\">\n<button style=\"bare\" click=\"Close\"/></screen>", "Bad.layout:2: no class above has an operation Close")]
    [InlineData("<screen>\n<use part=\"Bad\"/></screen>", "Bad.layout:2: there is no part \"Bad\"")]
    [InlineData("<screen>\n<box colour=\"red\"/></screen>", "Bad.layout:2: <box> knows no colour")]
    [InlineData("<screen>\n<effect/></screen>", "Bad.layout:2: an effect needs its look")]
    public void Tells_every_fault_in_a_line_and_opens_all_the_same(string xml, string fault)
    {
        Layouts.Add("Bad.layout", xml);
        Assert.Contains(Layouts.Check("Bad"), f => f.Contains(fault));
        if (xml.Contains("Mailbox")) Assert.NotNull(Layouts.Create<Mailbox>("Bad", _page.Canvas)?.Title);
    }
}
