namespace Varno.Shared;

/// <summary>One row is a step of the tutorial.</summary>
public partial class TUTORIAL_TABLE : TemTableBase
{
    public int n_ID { get; set; }
    /// <summary>0 = a step of the main line; otherwise the player level from which on the lesson is offered.</summary>
    public int n_PRE { get; set; }
    /// <summary>The screen on which the step waits; "!OTHER/SCREEN" passes it over for whoever is on the other one already, "stageid111" waits until that stage is won.</summary>
    public string s_TRIGGER { get; set; } = "";
    /// <summary>Names lessons of the guild: "Guild_Main" its main step, "Guild_GU" those that show a building.</summary>
    public string s_TRIGGER_KEY { get; set; } = "";
    /// <summary>Name of a screen to wait for before the step shows.</summary>
    public string s_WAIT { get; set; } = "";
    /// <summary>Name of the screen element the step leaves usable (all else is locked).</summary>
    public string s_MASK { get; set; } = "";
    /// <summary>Which of several elements of that name, from 0; 999 = the last (on "UI_StoryStageSelect" with the mask "BtnNext" the step is passed over once the current area is at least n_Index + 2).</summary>
    public int n_Index { get; set; }
    /// <summary>What stands first in lists meanwhile, as "2,13": 1 = heroes, 2 = weapons, 3 = chips, and their ids.</summary>
    public string s_SORT { get; set; } = "";
    /// <summary>Story dialog shown by the step (opened in the dialog screen when the step has no mask).</summary>
    public int n_SCENARIO { get; set; }
    /// <summary>Number of the row at which the player goes on later, kept by the server; 0 = nothing is kept, -1 = the lesson ends here.</summary>
    public int n_SAVE { get; set; }
    /// <summary>Item id the step hands out before it runs (requested from the game server once).</summary>
    public int n_ITEMID { get; set; }
    /// <summary>Amount of that item.</summary>
    public int n_ITEMCOUNT { get; set; }
    public string s_START_VERSION { get; set; } = "";
    public string s_END_VERSION { get; set; } = "";
}
