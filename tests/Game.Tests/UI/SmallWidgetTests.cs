namespace Varno.Game.Tests;

public class SmallWidgetTests : EngineFixture
{
    private readonly RectTransform _page = new();

    public SmallWidgetTests()
    {
        new SceneObject("Page", _page).Add<Canvas>();
        LocalizationScriptableObject.Instance.m_Language = Language.KOR;
    }

    private T Put<T>(float width = 400, float height = 200) where T : Component, new()
    {
        var place = new RectTransform();
        var o = new SceneObject(typeof(T).Name, place);
        o.Transform.SetParent(_page, false);
        place.SizeDelta = new(width, height);
        return o.Add<T>();
    }

    /// <summary>Widgets get their parts from a layout.</summary>
    private T Build<T>(string xml) where T : Component
    {
        Layouts.Add($"Test{typeof(T).Name}.layout", xml);
        T made = Layouts.Create<T>($"Test{typeof(T).Name}", _page)!;
        Frames();
        Assert.Empty(Said);
        return made;
    }

    [Fact]
    public void A_chat_line_speaks_the_players_language_and_its_links_can_be_clicked()
    {
        VarnoChatText chat = Put<VarnoChatText>(600, 100);
        string clicked = "";
        chat.onHrefClick += name => clicked = name;
        foreach (string name in new[] { "smile", "wave" }) Theme.AddPicture(name, """<svg xmlns="http://www.w3.org/2000/svg" width="8" height="8"><path d="M0 0H8V8Z"/></svg>""");
        chat.Text = "<lang 1>no\nno</lang>Hi <lang 11><a href=shop>the shop</a></lang> <quad name=smile size=30 width=1 /><quad name=wave size=30 width=1 />";
        Frames(2);
        Text shown = chat.SceneObject.Get<Text>()!;
        Assert.Equal("Hi the shop", shown.Plain.Trim('\u2001', ' '));
        Image[] pictures = chat.SceneObject.GetAllBelow<Image>();
        Assert.Equal(["smile", "wave"], pictures.Select(p => p.Sprite!.Name));
        Assert.True(pictures[1].Transform.LocalPosition.X - pictures[0].Transform.LocalPosition.X >= 29);

        Assert.True(UiInput.Click(chat.SceneObject.GetBelow<Button>()!));
        Assert.Equal("shop", clicked);

        foreach (string other in new[] { "wave", "smile" })
        {
            chat.Text = $"<quad name={other} size=30 width=1 />";
            Frames(2);
            Assert.Equal(other, Assert.Single(chat.SceneObject.GetAllBelow<Image>()).Sprite!.Name);
        }
        Assert.Equal("<lang \u0663>hm</lang>", VarnoChatText.ProgLanguage("<lang \u0663>hm</lang>"));    // anybody can send other scripts' digits
    }

    [Fact]
    public void A_held_button_counts_faster_and_works_again_after_its_page_was_closed()
    {
        ButtonHoldingHelper button = Put<ButtonHoldingHelper>();
        float sum = 0;
        button.Told += v => sum += (float)v!;
        var press = new PointerEvent(0, default, default, default, null);
        button.OnPointerDown(press);
        Frames(58);
        Assert.Equal(1, sum);
        Frames(60);
        Assert.InRange(sum, 8, 12);
        Frames(60);
        Assert.InRange(sum, 24, 45);
        button.SceneObject.IsOn = false;
        button.SceneObject.IsOn = true;
        sum = 0;
        Frames(60);
        Assert.Equal(0, sum);
        button.OnPointerDown(press);
        button.OnPointerUp(press);
        Assert.Equal(1, sum);
    }

    [Fact]
    public void A_model_that_was_turned_keeps_its_pose_and_a_tap_changes_it()
    {
        ModelRotateDrag turner = Put<ModelRotateDrag>();
        var model = new SceneObject("Model");
        turner.SetModelTransform(model.Transform);
        turner.SceneObject.Add<Image>().Color = Color.Clear;
        turner.SceneObject.Add<Button>().Clicked.Add(turner.onChange_Character_Pos);
        int poses = 0;
        GenericEventManager.Instance.AttachEvent(EventManager.ID.UI_CHARACTER_POS, () => poses++);
        Vector2 middle = new(Screen.Width / 2f, Screen.Height / 2f);
        foreach ((float way, int asked) in new[] { (60f, 0), (0f, 1) })
        {
            Pointers.Feed(0, middle, true);
            Frames(2);
            Pointers.Feed(0, middle + new Vector2(way, 0), true);
            Frames(2);
            Pointers.Feed(0, middle + new Vector2(way, 0), false);
            Frames(2);
            Assert.Equal(asked, poses);
        }
        Assert.NotEqual(Quaternion.Identity, model.Transform.LocalRotation);
    }

    [Fact]
    public void Typing_stops_at_the_limit_and_signs_stay_out()
    {
        var field = Put<InputField>();
        field.Limit = 10;
        var limit = field.SceneObject.Add<VarnoInputFieldLimitHelper>();
        (limit._disallowEmoji, limit._maxLine) = (true, 2);
        string Type(int at, string letters) => string.Concat(letters.Select(c => limit.OnValidateInput("", at, c)).Where(c => c != '\0'));
        Assert.Equal(("", "x", "가あZ"), (Type(10, "x"), Type(3, "x"), Type(0, "가…©😀あZ")));
        Assert.Equal('\0', limit.OnValidateInput("abcdefghij", 0, 'x'));
        field.Value = "a\\nb\nc";
        Assert.Equal("a\nb", field.Value);
    }

    [Fact]
    public void Rolling_items_pass_one_after_the_other()
    {
        var roll = Build<RollingContent>("""<box class="RollingContent" m_spacingTime="1"><box id="content"/><box id="m_sample"><box name="a"/><box name="b"/><box name="c"/></box></box>""");
        string Window() => string.Concat(Enumerable.Range(0, 3).Select(i => (RectTransform)roll.Transform.Find("content")!.Child(i)).Where(r => r.SceneObject.IsOn && r.AnchoredPosition.Length() < 1).Select(r => r.SceneObject.Name[0]));
        roll.Setup();
        roll.StartRolling();
        string seen = Window();
        for (int i = 0; i < 4; i++)
        {
            Frames(70);
            seen += Window();
            Frames(52);
        }
        Assert.Equal("abcab", seen);
        roll.Clear();
        Frames(10);
        Assert.Equal(0, roll.Transform.Find("content")!.ChildCount);
    }
}
