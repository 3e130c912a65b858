"""The gamepad of the controls diagram, and the program's icon."""


def make(name):
    if name == 'icon':
        from menus.icon import make_icon

        make_icon()
    else:
        from menus.controller import controller

        controller()
