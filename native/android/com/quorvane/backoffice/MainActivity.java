package com.quorvane.backoffice;

import android.os.Bundle;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    @Override
    protected void onCreate(Bundle savedInstanceState) {
        registerPlugin(TcpSocketsPlugin.class);
        super.onCreate(savedInstanceState);
    }
}
