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

    private sealed class Rack : Component
    {
        [Bound] public Button Slot = null!;
        [Bound] public SceneObject Place = null!;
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

    [Fact]
    public void A_part_that_starts_hidden_is_shown_by_whoever_holds_it()
    {
        Layouts.Add("Slot.layout", "<box class=\"Button\"/>");
        Layouts.Add("Rack.layout", """<screen class="Rack"><use id="Slot" part="Slot" off="true"/><use id="Place" part="Slot" off="true"/></screen>""");
        Rack rack = Layouts.Create<Rack>("Rack", _page.Canvas)!;
        Assert.Equal((false, false), (rack.Slot.SceneObject.IsOnInHierarchy, rack.Place.Rect!.Find("Slot")!.SceneObject.IsOnInHierarchy));
        rack.Slot.SceneObject.IsOn = rack.Place.IsOn = true;
        Assert.Equal((true, true), (rack.Slot.SceneObject.IsOnInHierarchy, rack.Place.Rect!.Find("Slot")!.SceneObject.IsOnInHierarchy));
    }

    [Theory]
    [InlineData(0, 80, 0.5f)]
    [InlineData(1, 320, 0.5f)]
    public void A_handle_can_be_taken_where_it_stands_beside_the_way(float value, float press, float now)
    {
        Layouts.Add("Sound.layout", $"""<screen><slider at="bottomleft" x="100" y="100" w="200" h="60" value="{value}"/></screen>""");
        Slider slider = Layouts.Find("Sound")!.Copy(_page.Canvas).GetBelow<Slider>()!;
        Page.Frame(2);
        Page.Drag(press, 130, 200, 130);
        Assert.Equal(now, slider.Value, 2);
    }

    [Fact]
    public void A_dialog_ends_with_its_text_and_grows_as_far_as_its_layout_has_room()
    {
        Layouts.Add("Letter.layout", """<screen><window at="center" w="900" h="800" fit="true"><scroll><box name="Words" h="100"/></scroll></window></screen>""");
        RectTransform screen = Layouts.Find("Letter")!.Copy(_page.Canvas).Rect!, window = screen.SceneObject.GetBelow<WindowFit>()!.SceneObject.Rect!, words = (RectTransform)screen.FindDeep("Words")!;
        float High(float text)
        {
            words.SizeDelta = words.SizeDelta with { Y = text };
            Page.Frame(2);
            return window.Rect.Height;
        }
        Assert.Equal((320, 668, 800, 320), (High(100), High(500), High(3000), High(0)));
    }

    /// <summary>Chinese and Japanese need twice the room of other languages. A word without an end is torn.</summary>
    [Theory]
    [InlineData("八時にお茶、九時にスープ。", 8)]
    [InlineData("Tea at eight, soup at nine. ", 8)]
    [InlineData("ha", 50)]
    public void What_is_written_in_several_lines_is_seen_whole(string words, int times)
    {
        Layouts.Add("Rules.layout", """<screen><input at="topleft" w="540" h="200" lines="true"/></screen>""");
        InputField field = Layouts.Find("Rules")!.Copy(_page.Canvas).GetBelow<InputField>()!;
        field.Value = string.Concat(Enumerable.Repeat(words, times));
        Page.Frame(2);
        Text shown = field.Display!;
        Assert.InRange(shown.RangeBoxes(field.Value.Length - 1, 1)[0].Y, shown.RectTransform.Rect.Y - 1, shown.RectTransform.Rect.Top);
        Assert.InRange(shown.Fits, 0.7f, 1);
    }

    [Theory]
    [InlineData("<panel><box><choice/></box></panel>", "text")]
    [InlineData("<panel><box><choice/><part part=\"box\" at=\"bottom\" h=\"40\"/></box></panel>", "text")]      // what lies beside it is no ground
    [InlineData("<panel><box><part part=\"box\"/><choice/></box></panel>", "bright-text")]
    [InlineData("<window><choice/></window>", "bright-text")]
    public void A_chosen_answer_stands_out_from_its_ground(string xml, string letters)
    {
        Layouts.Add("Answer.layout", $"<screen>{xml}</screen>");
        Assert.Equal(letters, Layouts.Find("Answer")!.GetBelow<TabLabel>(includeOff: true)!.On);
    }

    [Theory]
    [InlineData("<box><part part=\"row\" color=\"porcelain\"/><box><icon/></box></box>", "text")]
    [InlineData("<box><part part=\"row\" color=\"glaze\"/><icon/></box>", "bright-text")]
    [InlineData("<box><part part=\"row\" color=\"porcelain\"/><part part=\"tile\" at=\"left\" w=\"80\"><icon/></part></box>", "bright-text")]
    [InlineData("<panel><icon/></panel>", "bright-text")]
    [InlineData("<window><icon/></window>", "text")]
    public void An_icon_is_seen_on_its_ground(string xml, string color)
    {
        Theme.Read("test.xml", """<theme><colour name="text" value="142340"/><colour name="bright-text" value="F9F1E4"/></theme>""");
        Layouts.Add("Sign.layout", $"<screen>{xml.Replace("<icon/>", "<icon name=\"Icon\"/>", StringComparison.Ordinal)}</screen>");
        Assert.Equal(Theme.Color(color), Layouts.Find("Sign")!.Transform.FindDeep("Icon")!.SceneObject.Get<Image>()!.Color);
    }

    [Theory]
    [InlineData("<screen><label text=\"a\"></screen>", "Bad.layout:1:")]
    [InlineData("<screen class=\"Mailbox\">\n<button id=\"Letters\" style=\"bare\"/></screen>", "field Title (Text) of Mailbox has no node")]
    [InlineData("<screen class=\"Mailbox\">\n<box id=\"Titel\"/></screen>", "Bad.layout:2: no class above has a field Titel")]
    [InlineData("<screen class=\"Mailbox\">\n<button style=\"bare\" click=\"Close\"/></screen>", "Bad.layout:2: no class above has an operation Close")]
    [InlineData("<screen>\n<use part=\"Bad\"/></screen>", "Bad.layout:2: there is no part \"Bad\"")]
    [InlineData("<screen>\n<box colour=\"red\"/></screen>", "Bad.layout:2: <box> knows no colour")]
    [InlineData("<screen>\n<effect/></screen>", "Bad.layout:2: an effect needs its look")]
    [InlineData("<screen>\n<row><use part=\"Leaf\" h=\"40\"/></row></screen>", "Bad.layout:2: in a row the part \"Leaf\" needs its w")]
    public void Tells_every_fault_in_a_line_and_opens_all_the_same(string xml, string fault)
    {
        Layouts.Add("Leaf.layout", "<box/>");
        Layouts.Add("Bad.layout", xml);
        Assert.Contains(Layouts.Check("Bad"), f => f.Contains(fault));
        if (xml.Contains("Mailbox")) Assert.NotNull(Layouts.Create<Mailbox>("Bad", _page.Canvas)?.Title);
    }
}
